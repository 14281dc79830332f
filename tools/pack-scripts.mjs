// After the build: packs the page's scripts for a slow phone. The build tool leaves some forty small files at the
// start and a dozen behind each screen, and each costs its own way to the server and back.
import { readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { rolldown } from 'rolldown';

const FOLDER = resolve('dist/browser');
/** Up to this size, what several screens share comes as one file. */
const SMALL = 20_000;
/** Module screens by the name that their addresses carry ("/demo/modules/20/agenda"). */
const SCREENS = {
  agenda: 'app/features/agenda/sessions/screens.ts',
  document: 'app/features/agenda/documents/screens.ts',
  html: 'app/shell/html/screens.ts',
  map: 'app/features/agenda/maps/screens.ts',
};
const ALL_SCREENS = 'app/shared/screen-parts.ts';

const { outputs } = JSON.parse(readFileSync('dist/stats.json', 'utf8'));
const page = readFileSync(join(FOLDER, 'index.html'), 'utf8');
const [mainTag, main] = page.match(/<script src="(main[^"]*\.js)"[^>]*><\/script>/);
const [polyfillsTag, polyfills] = page.match(/<script src="(polyfills[^"]*\.js)"[^>]*><\/script>/);
const scripts = readdirSync(FOLDER).filter((file) => file.endsWith('.js'));
/** The built file that starts with a source file. */
const builtFrom = (source) =>
  Object.keys(outputs).find((name) => outputs[name].entryPoint === source);

function addNeeds(file, found) {
  for (const { kind, path } of outputs[file].imports) {
    if (kind !== 'import-statement' || found.has(path)) continue;
    found.add(path);
    addNeeds(path, found);
  }
  return found;
}

// What the main file builds on, frameworks above all, runs while that file still loads.
const base = addNeeds(main, new Set([polyfills]));
const isShared = (file) =>
  !base.has(file) && !outputs[file].entryPoint && statSync(join(FOLDER, file)).size < SMALL;
const shared = new Set([...scripts.filter(isShared), builtFrom(ALL_SCREENS)]);

const inGroup = (group) => (id) => group.has(id.slice(FOLDER.length + 1));
// The styles that all screens share go into the page with those of its components: each addition makes the browser
// look at the whole page anew. Until then only the splash shows, which brings its own.
const [styleTag, styles] = page.match(/<link rel="stylesheet" href="([^"]*)">/);
const input = join(FOLDER, 'start.js');
writeFileSync(
  input,
  `import './${polyfills}'; import './${main}';
  const style = document.createElement('style');
  style.textContent = ${JSON.stringify(readFileSync(join(FOLDER, styles), 'utf8'))};
  document.head.append(style);`,
);
const bundle = await rolldown({ input, preserveEntrySignatures: false });
const { output } = await bundle.generate({
  minify: true,
  entryFileNames: 'main-[hash].js',
  chunkFileNames: '[name]-[hash].js',
  // Servers know a name that never comes again, and let browsers keep the file for good, by such a hash.
  hashCharacters: 'hex',
  codeSplitting: {
    includeDependenciesRecursively: false,
    groups: [
      { name: 'base', test: inGroup(base) },
      { name: 'shared', test: inGroup(shared) },
    ],
  },
});
await bundle.close();
rmSync(input);

/** The packed files that came of a source file, without those that the page starts with. */
function packed(source) {
  const file = builtFrom(source);
  if (!file)
    throw new Error(`No import() loads ${source}: correct its row in tools/pack-scripts.mjs`);
  const chunk = output.find(({ moduleIds }) => moduleIds.includes(join(FOLDER, file)));
  return [chunk.fileName, ...chunk.imports];
}

const start = output.find(({ isEntry }) => isEntry);
const atStart = [...start.imports, start.fileName];
const ahead = Object.entries(SCREENS).map(([type, source]) => {
  const needed = new Set([...packed(source), ...packed(ALL_SCREENS)]);
  return [type, [...needed].filter((file) => !atStart.includes(file))];
});
const tags = atStart.map((file) => mainTag.replace(main, file)).join('');
const behindSplash = `<script>
      {
        // The screen that the address names comes right behind the scripts with which every screen starts.
        const ask = (href, onload) =>
          document.head.append(Object.assign(document.createElement('link'), { rel: 'modulepreload', href, onload }));
        const screen = new Map(${JSON.stringify(ahead)}).get(location.pathname.split('/')[4]);
        if (screen) ask('${start.fileName}', () => screen.forEach((href) => ask(href)));
      }
    </script>`;
writeFileSync(
  join(FOLDER, 'index.html'),
  page
    .replace(/<link rel="modulepreload"[^>]*>/g, '')
    .replace(polyfillsTag, '')
    .replace(mainTag, tags)
    .replace(styleTag, '')
    .replace('</body>', () => `${behindSplash}</body>`),
);
rmSync(join(FOLDER, styles));

// The first line has the browser prepare a file's functions while it loads, not one by one when first called.
const PREPARE = '//# allFunctionsCalledOnLoad\n';
const early = new Set([...atStart, ...ahead.flatMap(([, names]) => names)]);
for (const file of scripts) rmSync(join(FOLDER, file));
for (const { fileName, code } of output) {
  writeFileSync(join(FOLDER, fileName), early.has(fileName) ? PREPARE + code : code);
}
