import { readdirSync, readFileSync } from 'node:fs';
import en from '@i18n/en.json';

const KEY = /(?<=['"])[A-Z][A-Z0-9]+(_[A-Z0-9]+)*(?=['"])/g;
const INLINE_TEMPLATE = /(?<=\btemplate: )(['`]).*?\1/gs;

const tables = readdirSync('assets/i18n').map(
  (file) => JSON.parse(readFileSync(`assets/i18n/${file}`, 'utf8')) as Record<string, string>,
);

/** A template that asks for a text that is not there shows the key, or nothing in some languages. */
const faults = readdirSync('app', { recursive: true, encoding: 'utf8' })
  .filter((file) => /\.(html|ts)$/.test(file) && !file.endsWith('.spec.ts'))
  .flatMap((file) => {
    const source = readFileSync(`app/${file}`, 'utf8');
    const templates = file.endsWith('.html') ? [source] : (source.match(INLINE_TEMPLATE) ?? []);
    // The type check knows the keys in code, but not which languages lack them.
    const known = (source.match(KEY) ?? []).filter((key) => key in en);
    const asked = templates.flatMap((template) => template.match(KEY) ?? []);
    return [...new Set([...known, ...asked])]
      .filter((key) => tables.some((table) => !table[key]))
      .map((key) => `app/${file} asks for "${key}"`);
  });

if (faults.length > 0) {
  console.error(`Texts that not every table in assets/i18n has:\n${faults.join('\n')}`);
  process.exitCode = 1;
}
