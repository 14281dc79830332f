import { readdirSync, readFileSync } from 'node:fs';
import en from '@i18n/en.json';

/** A template that asks for a text that is not there would show the key. */
const faults = readdirSync('app', { recursive: true, encoding: 'utf8' })
  .filter((file) => file.endsWith('.html'))
  .flatMap((file) => {
    const template = readFileSync(`app/${file}`, 'utf8');
    const keys = template.match(/(?<=['"])[A-Z][A-Z0-9]*(_[A-Z0-9]+)+(?=['"])/g) ?? [];
    return keys.filter((key) => !(key in en)).map((key) => `app/${file} asks for "${key}"`);
  });

if (faults.length > 0) {
  console.error(`Texts that assets/i18n/en.json does not have:\n${faults.join('\n')}`);
  process.exitCode = 1;
}
