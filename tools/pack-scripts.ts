// After the build: packs the page's scripts for a slow phone. The build tool leaves some forty small files at the
// start and a dozen behind each screen, and each costs its own way to the server and back.
import { buildSync, transformSync } from 'esbuild';
import { existsSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress } from 'node:zlib';
import { rolldown, RolldownMagicString, type OutputChunk, type Plugin } from 'rolldown';
import { parseSync, Visitor } from 'rolldown/utils';
import { SCRIPTS_FILE } from '@app/data/environment/constants';
import { moduleScreens } from '@app/shell/modules/module-types';
import { target } from './browsers';
import { withPolicy } from './content-policy';
import { readSettings, SETTINGS } from './settings';

const FOLDER = resolve('dist/browser');
let settings;
try {
  settings = readSettings(SETTINGS);
} catch (error) {
  console.error((error as Error).message);
  process.exit(1);
}
/** Up to this size, what several screens share comes as one file. */
const SMALL = 45_000;
const ALL_SCREENS = 'app/shared/screen-parts.ts';
/** The screen that most people wait for. */
const AGENDA = 'app/features/agenda/sessions/screens.ts';

interface Built {
  entryPoint?: string;
  imports: { kind: string; path: string }[];
}
const { outputs } = JSON.parse(readFileSync('dist/stats.json', 'utf8')) as {
  outputs: Record<string, Built>;
};
const page = readFileSync(join(FOLDER, 'index.html'), 'utf8');
const find = (tag: RegExp) => page.match(tag) as unknown as [string, string];
const [mainTag, main] = find(/<script src="(main[^"]*\.js)"[^>]*><\/script>/);
const [polyfillsTag, polyfills] = find(/<script src="(polyfills[^"]*\.js)"[^>]*><\/script>/);
const scripts = readdirSync(FOLDER).filter((file) => file.endsWith('.js'));
/** The built file that starts with a source file. */
const builtFrom = (source: string) =>
  Object.keys(outputs).find((name) => outputs[name]!.entryPoint === source);

function addNeeds(file: string, found: Set<string>): Set<string> {
  for (const { kind, path } of outputs[file]!.imports) {
    if (kind !== 'import-statement' || found.has(path)) continue;
    found.add(path);
    addNeeds(path, found);
  }
  return found;
}

/** What the page starts with. As one file it is smaller than as two. */
const base = addNeeds(main, new Set([polyfills]));
const isShared = (file: string) =>
  !base.has(file) && !outputs[file]!.entryPoint && statSync(join(FOLDER, file)).size < SMALL;
// What the agenda shares with other screens does not wait for what only those share.
const ofAgenda = addNeeds(builtFrom(AGENDA)!, addNeeds(builtFrom(ALL_SCREENS)!, new Set()));
const shared = new Set([
  ...scripts.filter((file) => isShared(file) && ofAgenda.has(file)),
  builtFrom(ALL_SCREENS),
]);
const others = new Set(scripts.filter((file) => isShared(file) && !ofAgenda.has(file)));

const inGroup = (group: Set<string | undefined>) => (id: string) =>
  group.has(id.slice(FOLDER.length + 1));
// The styles that all screens share go into the page with those of its components: each addition makes the browser
// look at the whole page anew. Until then only the splash shows, which brings its own.
const [styleTag, styles] = find(/<link rel="stylesheet" href="([^"]*)">/);
const input = join(FOLDER, 'start.js');
writeFileSync(
  input,
  `import './${polyfills}'; import './${main}';
  const style = document.createElement('style');
  style.textContent = ${JSON.stringify(readFileSync(join(FOLDER, styles), 'utf8'))};
  document.head.append(style);`,
);
/** A text in the scripts that is a style: the build tool leaves the older layer's as they are written. */
const STYLE = /^\s*[^<{}\s][^{}]*\{\n[^]*[;}]\s*\}\s*$/;
const plainStyles: Plugin = {
  name: 'plain-styles',
  transform(code) {
    const packed = new RolldownMagicString(code);
    const pack = (text: string, { start, end }: { start: number; end: number }) => {
      if (!STYLE.test(text)) return;
      const style = transformSync(text, { loader: 'css', minify: true, target }).code;
      packed.overwrite(start, end, JSON.stringify(style));
    };
    new Visitor({
      Literal: (node) => pack(String(node.value), node),
      TemplateLiteral: (node) => {
        if (node.expressions.length === 0) pack(node.quasis[0]!.value.cooked!, node);
      },
    }).visit(parseSync('script.js', code).program);
    return packed.toString();
  },
};
const bundle = await rolldown({
  input,
  preserveEntrySignatures: false,
  plugins: [plainStyles],
});
const { output: files } = await bundle.generate({
  minify: true,
  entryFileNames: 'main-[hash].js',
  chunkFileNames: '[name]-[hash].js',
  // Servers know a name that never comes again, and let browsers keep the file for good, by such a hash.
  hashCharacters: 'hex',
  codeSplitting: {
    includeDependenciesRecursively: false,
    groups: [
      { name: 'main', test: inGroup(new Set([...base, main, 'start.js'])) },
      { name: 'shared', test: inGroup(shared) },
      { name: 'others', test: inGroup(others) },
    ],
  },
});
await bundle.close();
const output = files as OutputChunk[];
rmSync(input);

/** The packed files that a source file needs; none when no import() loads it. */
function packed(source: string): string[] {
  const file = join(FOLDER, builtFrom(source) ?? '');
  const chunk = output.find(({ moduleIds }) => moduleIds.includes(file));
  return chunk ? [chunk.fileName, ...chunk.imports] : [];
}

const start = output.find(({ isEntry }) => isEntry)!;
const atStart = [...start.imports, start.fileName];
const ahead: [path: string, files: string[]][] = [];
for (const { path, folder } of Object.values(moduleScreens)) {
  if (!existsSync(`app/${folder}`)) throw new Error(`module-types.ts names no folder: ${folder}`);
  const screens = packed(`app/${folder}/screens.ts`);
  // The tiles' screen comes with the page.
  const needed = new Set(screens.length === 0 ? [] : [...screens, ...packed(ALL_SCREENS)]);
  ahead.push([path, [...needed].filter((file) => !atStart.includes(file))]);
}
const forAny = packed(ALL_SCREENS).filter((file) => !atStart.includes(file));
// What the page fetches behind the first screen. The video player and other languages' texts are not the app's own files.
const own = Object.values(outputs).flatMap(({ entryPoint }) =>
  entryPoint?.startsWith('app/') ? packed(entryPoint) : [],
);
const later = [...new Set(own)].filter((file) => !atStart.includes(file));
writeFileSync(join(FOLDER, SCRIPTS_FILE), JSON.stringify(later));

const early = buildSync({
  entryPoints: ['app/early.ts'],
  bundle: true,
  minify: true,
  target,
  write: false,
}).outputFiles[0]!.text;
const tags = atStart.map((file) => mainTag.replace(main, file)).join('');
const screens = `<script>
      {
        // With the scripts of every screen, those of the one that the address names.
        const [, , state, , module] = location.pathname.split('/');
        const screen = new Map(${JSON.stringify(ahead)}).get(module) ?? (state ? ${JSON.stringify(forAny)} : []);
        const ask = (href) => Object.assign(document.createElement('link'), { rel: 'modulepreload', fetchPriority: 'low', href });
        document.head.append(...screen.map(ask));
      }
    </script>`;
writeFileSync(
  join(FOLDER, 'index.html'),
  withPolicy(
    page
      .replace(/<link rel="modulepreload"[^>]*>/g, '')
      .replace('<script id="early"></script>', () => `<script>${early}</script>`)
      .replace(polyfillsTag, '')
      .replace(mainTag, '')
      .replace('<title>', () => `${tags}${screens}<title>`)
      .replace(styleTag, ''),
    settings,
  ),
);
rmSync(join(FOLDER, styles));

/** Has a lost script come at the next try: see app/early.ts. One that others need, too, must not come twice. */
const needed = new Set(output.flatMap(({ imports }) => imports));
const withRetries = (code: string) =>
  code.replace(/\bimport\(`\.\/([^`]+)`\)/g, (call, file: string) =>
    needed.has(file) ? call : `IMPORT(q=>import(\`./${file}\`+q))`,
  );

// The first line has the browser prepare a file's functions while it loads, not one by one when first called.
const PREPARE = '//# allFunctionsCalledOnLoad\n';
const prepared = new Set([...atStart, ...ahead.flatMap(([, names]) => names)]);
for (const file of scripts) rmSync(join(FOLDER, file));
// Compressed once, as well as it can be done: a server that does it for each answer has no time for that.
const compress = promisify(brotliCompress);
await Promise.all(
  output.map(async ({ fileName, code }) => {
    const text = (prepared.has(fileName) ? PREPARE : '') + withRetries(code);
    writeFileSync(join(FOLDER, fileName), text);
    writeFileSync(join(FOLDER, `${fileName}.br`), await compress(text));
  }),
);
