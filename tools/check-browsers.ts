import tables, { type Identifier } from '@mdn/browser-compat-data/forLegacyNode';
import { readdirSync, readFileSync } from 'node:fs';
import { relative } from 'node:path';
import postcss, { type AtRule, type ChildNode, type Declaration } from 'postcss';
import ts from 'typescript';
import { oldest } from './browsers';

/**
 * The build writes new syntax in old words, but adds nothing that a browser itself lacks. This looks up what the page's
 * scripts and styles use in the tables of what came with which browser.
 */
const { api, css, javascript } = tables as unknown as Record<string, Record<string, Identifier>>;
const builtins = javascript!['builtins']!;
const faults: string[] = [];

const BROWSERS = [
  ['iOS', 'safari_ios', oldest.ios],
  ['Chromium', 'chrome_android', oldest.chrome],
] as const;

function lackedBy(entry: Identifier): string[] {
  const lacks = BROWSERS.filter(([, key, version]) => {
    const since = [entry.__compat!.support[key]!].flat();
    return !since.some(({ version_added: added, flags, alternative_name: other }) => {
      return added && !flags && !other && parseFloat(added.replace('≤', '')) <= +version;
    });
  });
  return lacks.map(([name, , version]) => `${name} ${version}`);
}

/** Says so when the oldest browsers lack something. It may be the same as one of several entries. */
function look(what: string, entries: (Identifier | undefined)[], place: string, cure: string) {
  const known = entries.filter((entry) => entry?.__compat).map((entry) => lackedBy(entry!));
  const lacks = known.sort((a, b) => a.length - b.length)[0] ?? [];
  if (lacks.length > 0) faults.push(`${place}: ${lacks.join(' and ')} lacks ${what}. ${cure}`);
}

/** Nothing is amiss where a browser passes over these. */
const NICE_TO_HAVE =
  /^(@starting-style|cursor|field-sizing|forced-color-adjust|interpolate-size|overscroll-behavior|resize|scrollbar-width|text-wrap)\b/;

/** The functions and units of values. Several units may share an entry, which names them. */
const types = Object.entries(css!['types']!) as [string, Record<string, Identifier>][];
const values = new Map<string, Identifier>([
  ...types,
  ...types.flatMap(([, type]) => Object.entries(type)),
]);
for (const [, unit] of Object.entries(css!['types']!['length']!)) {
  const names = (unit as Identifier).__compat?.description?.match(/(?<=<code>)\w+/g) ?? [];
  for (const name of names) values.set(name, unit as Identifier);
}

function checkStyle(text: string, file: string, firstLine = 1): void {
  postcss.parse(text).walk((node) => {
    const lookUp = (what: string, entry: Identifier | undefined) => {
      if (NICE_TO_HAVE.test(what)) return;
      const place = `${file}:${firstLine + node.source!.start!.line - 1}`;
      look(what, [entry], place, 'Do without, or let an older way stand before it.');
    };
    if (node.type === 'atrule') lookUp(`@${node.name}`, css!['at-rules']![node.name]);
    if (node.type === 'rule') {
      const names = node.selector.match(/(?<!:):[a-z-]+/g) ?? [];
      for (const name of names) lookUp(name, css!['selectors']![name.slice(1)]);
    }
    if (node.type !== 'decl' || hasOlderWay(node)) return;
    const { prop, value } = node;
    const property = css!['properties']![prop] as Record<string, Identifier> | undefined;
    lookUp(prop, property as Identifier);
    for (const word of value.split(/\s+/)) lookUp(`${prop}: ${word}`, property?.[word]);
    for (const name of value.replace(/#\w+/g, '').match(/(?<=\d)[a-z]+\b|[a-z-]+(?=\()/g) ?? []) {
      lookUp(name, values.get(name));
    }
  });
}

/** A browser passes over a value that it cannot read. Where it has a variable, that is seen too late. */
function hasOlderWay(node: Declaration): boolean {
  const before = node.prev();
  const isAgain = before?.type === 'decl' && before.prop === node.prop;
  return (isAgain && !node.value.includes('var(')) || isAsked(node);
}

function isAsked({ parent }: ChildNode): boolean {
  if (!parent || parent.type === 'root') return false;
  return (parent as AtRule).name === 'supports' || isAsked(parent as ChildNode);
}

/** What a name stands for in the tables, if it is the browser's own: TypeScript knows where it is declared. */
function entriesOf(node: ts.Identifier, checker: ts.TypeChecker): (Identifier | undefined)[] {
  const declaration = checker.getSymbolAtLocation(node)?.declarations?.[0];
  if (!declaration?.getSourceFile().fileName.includes('/typescript/lib/')) return [];
  // "declare var URL: { canParse(url: string): boolean }"
  const { parent } = declaration;
  const owner = (ts.isTypeLiteralNode(parent) ? parent.parent : parent) as ts.InterfaceDeclaration;
  const type = owner.name?.text.replace(/^Readonly|Constructor$/g, '');
  const homes = type
    ? [api![type], builtins[type], builtins['Intl']![type]]
    : [api!, builtins, api!['Window']];
  let known = homes.filter((home) => home !== undefined) as Identifier[];
  // Whoever has the type has its parts, of which some are as new.
  if (known.some((home) => home.__compat && lackedBy(home).length > 0)) return [];
  // Some types are only what others share.
  if (known.length === 0) known = Object.values(api!);
  return known.flatMap((home) => [home[node.text], home[`${node.text}_static`]]);
}

/** What some type or other has too late: only these names are worth asking TypeScript about. */
const suspects = new Set(
  [api!, builtins, ...Object.values(api!), ...Object.values(builtins), builtins['Intl']!]
    .flatMap((home) => Object.entries(home as Record<string, Identifier>))
    .filter(([, entry]) => entry.__compat && lackedBy(entry).length > 0)
    .map(([name]) => name.replace('_static', '')),
);

function checkScript(source: ts.SourceFile, checker: ts.TypeChecker): void {
  const file = relative('.', source.fileName);
  const visit = (node: ts.Node): void => {
    const line = () => source.getLineAndCharacterOfPosition(node.getStart()).line + 1;
    if (ts.isPropertyAssignment(node) && /^styles?$/.test(node.name.getText())) {
      const { initializer: style } = node;
      if (ts.isStringLiteralLike(style)) checkStyle(style.text, file, line());
    }
    if (ts.isIdentifier(node) && suspects.has(node.text) && !ts.isPartOfTypeNode(node)) {
      const name = node.text;
      // "'at' in list", "list.at?.(0)" and "globalThis.at && at()" ask for it first.
      const isAsked = new RegExp(`'${name}' in |\\b${name}(\\?\\.| &&)`).test(source.text);
      const cure = `Do without, or ask first: '${name}' in ...`;
      if (!isAsked) look(name, entriesOf(node, checker), `${file}:${line()}`, cure);
    }
    ts.forEachChild(node, visit);
  };
  visit(source);
}

for (const file of readdirSync('app', { recursive: true, encoding: 'utf8' })) {
  if (file.endsWith('.css')) checkStyle(readFileSync(`app/${file}`, 'utf8'), `app/${file}`);
}
const { config } = ts.readConfigFile('tsconfig.app.json', ts.sys.readFile);
const { fileNames, options } = ts.parseJsonConfigFileContent(config, ts.sys, '.');
const program = ts.createProgram(fileNames, options);
for (const file of fileNames) checkScript(program.getSourceFile(file)!, program.getTypeChecker());

for (const fault of faults) console.error(fault);
if (faults.length > 0) process.exitCode = 1;
