import { build } from 'esbuild';
import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import ts from 'typescript';

/**
 * An element or attribute whose file nobody has imported stays empty without an error. This looks for each one of
 * the templates among the files that are loaded by the time it shows.
 */
const MAIN = 'app/main.ts';
/** Comes with each state that has a `lazyLoad`. */
const WITH_STATES = 'app/shared/screen-parts.ts';
const LAZY_STATES = /\.routes\.ts$|older-layer\.ts$/;

const { metafile } = await build({
  entryPoints: [MAIN],
  bundle: true,
  format: 'esm',
  splitting: true,
  outdir: '.tmp',
  write: false,
  metafile: true,
  packages: 'external',
  loader: { '.html': 'text', '.css': 'text', '.svg': 'text' },
});
const files = new Set(Object.keys(metafile.inputs).filter((file) => file.endsWith('.ts')));
const importsOf = (file: string, kind: string) =>
  metafile.inputs[file]!.imports.filter((each) => each.kind === kind && !each.external).map(
    ({ path }) => path,
  );

/** A file with all that loads together with it. */
function closure(file: string, found = new Set<string>()): Set<string> {
  if (found.has(file)) return found;
  found.add(file);
  for (const path of importsOf(file, 'import-statement')) closure(path, found);
  return found;
}

/** By the file that an import() loads: which files do so. */
const importers = new Map<string, string[]>([[MAIN, []]]);
for (const file of files) {
  for (const path of importsOf(file, 'dynamic-import'))
    importers.set(path, [...(importers.get(path) ?? []), file]);
}
const chunks = new Map([...importers.keys()].map((file) => [file, closure(file)]));

/** What is there for certain once a chunk is: itself, and what each way to it has loaded before. */
const known = new Map<string, Set<string>>([[MAIN, chunks.get(MAIN)!]]);
function loadedWith(chunk: string): Set<string> {
  let loaded = known.get(chunk);
  if (loaded) return loaded;
  known.set(chunk, chunks.get(chunk)!);
  const ways = importers.get(chunk)!.map((file) => {
    const shared = LAZY_STATES.test(file) ? closure(WITH_STATES) : [];
    return new Set([...loadedBy(file), ...shared]);
  });
  loaded = new Set([...common(ways), ...chunks.get(chunk)!]);
  known.set(chunk, loaded);
  return loaded;
}

/** What is there for certain when a file's code runs. */
function loadedBy(file: string): Set<string> {
  if (chunks.get(MAIN)!.has(file)) return chunks.get(MAIN)!;
  const within = [...chunks.keys()].filter((chunk) => chunks.get(chunk)!.has(file));
  return common(within.map(loadedWith));
}

function common([first, ...others]: Set<string>[]): Set<string> {
  return new Set([...first!].filter((file) => others.every((other) => other.has(file))));
}

const dashed = (name: string) => name.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);
const declaredIn = new Map<string, string>();
const used: { file: string; name: string; isElement: boolean }[] = [];

const ATTRIBUTE = /([^\s"'<>/=]+)(?:\s*=\s*(?:"[^"]*"|'[^']*'))?/g;
const ELEMENT = new RegExp(`<([a-z][\\w-]*)((?:\\s+${ATTRIBUTE.source})*)`, 'g');

const all = readdirSync('app', { recursive: true, encoding: 'utf8' })
  .filter((file) => /(?<!\.spec|\.d)\.ts$/.test(file))
  .map((file) => `app/${file}`);
for (const file of all) {
  const source = ts.createSourceFile(file, readFileSync(file, 'utf8'), ts.ScriptTarget.Latest);
  const visit = (node: ts.Node): void => {
    if (ts.isImportDeclaration(node)) {
      const path = (node.moduleSpecifier as ts.StringLiteral).text;
      if (path.endsWith('.html')) use(readFileSync(join(dirname(file), path), 'utf8'));
      return;
    }
    if (ts.isPropertyAssignment(node)) {
      const { initializer } = node;
      const name = node.name.getText(source);
      if (name === 'selector') declare(initializer);
      // The named places of an element, into which others put their own.
      if (name === 'transclude' && ts.isObjectLiteralExpression(initializer))
        for (const place of initializer.properties)
          if (ts.isPropertyAssignment(place)) declare(place.initializer);
    }
    if (
      ts.isCallExpression(node) &&
      /^(publishComponent|customElements\.define)$/.test(node.expression.getText(source))
    )
      declare(node.arguments[0]!);
    if (ts.isStringLiteralLike(node)) use(node.text);
    if (ts.isTemplateExpression(node)) use(node.getText(source));
    ts.forEachChild(node, visit);
  };
  const declare = (name: ts.Expression) => {
    if (ts.isStringLiteralLike(name)) declaredIn.set(dashed(name.text.replace('?', '')), file);
  };
  const use = (template: string) => {
    if (!files.has(file)) return;
    for (const [, element, attributes] of template.matchAll(ELEMENT)) {
      used.push({ file, name: element!, isElement: true });
      for (const [, name] of attributes!.matchAll(ATTRIBUTE))
        used.push({ file, name: name!, isElement: false });
    }
  };
  visit(source);
}

const faults = new Set<string>();
for (const { file, name, isElement } of used) {
  const place = declaredIn.get(name);
  if (!place && !(isElement && name.startsWith('tx-'))) continue;
  const own = importsOf(file, 'dynamic-import').flatMap((path) => [...closure(path)]);
  if (place && (loadedBy(file).has(place) || own.includes(place))) continue;
  faults.add(`${file} uses "${name}": ${place ? `import ${place}.` : 'no file declares it.'}`);
}
if (faults.size > 0) {
  console.error([...faults].join('\n'));
  process.exitCode = 1;
}
