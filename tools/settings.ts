import { readFileSync } from 'node:fs';
import type { Config } from '@app/data/environment/config';

/** The deployment's own settings, as the repository holds them: the build copies them into the page. */
export const SETTINGS = 'assets/data/appConfig.json';

/** Fails with a sentence for whoever wrote the file. */
export function readSettings(file: string): Partial<Config> {
  let text;
  try {
    text = readFileSync(file, 'utf8');
  } catch {
    throw new Error(`The settings are missing: there is no ${file}.`);
  }
  try {
    return JSON.parse(text) as Partial<Config>;
  } catch (error) {
    throw new Error(`${file} is no JSON. ${(error as Error).message}`, { cause: error });
  }
}
