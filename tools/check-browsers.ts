import { readdirSync, readFileSync } from 'node:fs';
import { relative } from 'node:path';
import postcss, { type AtRule, type ChildNode, type Declaration } from 'postcss';
import ts from 'typescript';
import { css, lackedBy, partsOf, patterns, types, type Entry } from './browser-tables';

/**
 * The build writes new syntax in old words, but adds nothing that a browser itself lacks. This looks up what the page's
 * scripts and styles use in the tables of what came with which browser.
 */
const faults: string[] = [];

/** Says so when the oldest browsers lack something. It may be any of several entries. */
function look(what: string, entries: (Entry | undefined)[], place: string, cure: string) {
  const known = entries.flatMap((entry) => (entry?.__compat ? [lackedBy(entry)] : []));
  const [lacks] = known.sort((a, b) => a.length - b.length);
  if (lacks?.length) faults.push(`${place}: no ${what} in ${lacks.join(' and ')}. ${cure}`);
}

/** Nothing is amiss where a browser passes over these. */
const NICE_TO_HAVE =
  /^(@starting-style|cursor|field-sizing|forced-color-adjust|interpolate-size|overscroll-behavior|resize|scrollbar-width|text-wrap)\b/;

/** What values are made of: functions and units. Several units may share an entry, which names them. */
const values = new Map(partsOf(css['types']!).flatMap((type) => [type, ...partsOf(type[1])]));
for (const [, unit] of partsOf(css['types']!['length']!)) {
  const names = unit.__compat?.description?.match(/(?<=<code>)\w+/g) ?? [];
  for (const name of names) values.set(name, unit);
}

function checkStyle(text: string, file: string, firstLine = 1): void {
  postcss.parse(text).walk((node) => {
    const lookUp = (what: string, entry: Entry | undefined) => {
      const place = `${file}:${firstLine + node.source!.start!.line - 1}`;
      const cure = 'Do without, or let an older way stand before it.';
      if (!NICE_TO_HAVE.test(what)) look(what, [entry], place, cure);
    };
    if (node.type === 'atrule') lookUp(`@${node.name}`, css['at-rules']![node.name]);
    if (node.type === 'rule') {
      const names = node.selector.match(/(?<!:):[a-z-]+/g) ?? [];
      for (const name of names) lookUp(name, css['selectors']![name.slice(1)]);
    }
    if (node.type !== 'decl' || hasOlderWay(node)) return;
    const { prop, value } = node;
    const property: Entry | undefined = css['properties']![prop];
    lookUp(prop, property);
    for (const word of value.split(/\s+/)) lookUp(`${prop}: ${word}`, property?.[word]);
    const names = value.replace(/#\w+/g, '').match(/(?<=\d)[a-z]+\b|[a-z-]+(?=\()/g) ?? [];
    for (const name of names) lookUp(name, values.get(name));
  });
}

/** A browser passes over a value that it cannot read. Where it has a variable, that is seen too late. */
function hasOlderWay(node: Declaration): boolean {
  const before = node.prev();
  const isAgain = before?.type === 'decl' && before.prop === node.prop;
  return (isAgain && !node.value.includes('var(')) || isWithinSupports(node);
}

function isWithinSupports({ parent }: ChildNode): boolean {
  if (!parent || parent.type === 'root') return false;
  return (parent as AtRule).name === 'supports' || isWithinSupports(parent as ChildNode);
}

/** Names that some type has too late: only these are worth asking TypeScript about, which takes its time. */
const suspects = new Set(
  [types, ...Object.values(types)]
    .flatMap(partsOf)
    .filter(([, entry]) => lackedBy(entry).length > 0)
    .map(([name]) => name.replace('_static', '')),
);

/** What a name stands for in the tables, if it is the browser's own: TypeScript knows where it is declared. */
function entriesOf(node: ts.Identifier, checker: ts.TypeChecker): (Entry | undefined)[] {
  const declaration = checker.getSymbolAtLocation(node)?.declarations?.[0];
  if (!declaration?.getSourceFile().fileName.includes('/typescript/lib/')) return [];
  // "declare var URL: { canParse(url: string): boolean }"
  const { parent } = declaration;
  const owner = (ts.isTypeLiteralNode(parent) ? parent.parent : parent) as ts.InterfaceDeclaration;
  const type = owner.name?.text.replace(/^Readonly|Constructor$/g, '');
  if (!type) return [types[node.text], types['Window']![node.text]];
  const home = types[type];
  // Whoever has the type has its members.
  if (home && lackedBy(home).length > 0) return [];
  // Some types only stand for what others share.
  const homes = home ? [home] : Object.values(types);
  return homes.flatMap((each) => [each[node.text], each[`${node.text}_static`]]);
}

function checkScript(source: ts.SourceFile, checker: ts.TypeChecker): void {
  const file = relative('.', source.fileName);
  const visit = (node: ts.Node): void => {
    const line = () => source.getLineAndCharacterOfPosition(node.getStart()).line + 1;
    if (ts.isPropertyAssignment(node) && /^styles?$/.test(node.name.getText())) {
      const { initializer: style } = node;
      if (ts.isStringLiteralLike(style)) checkStyle(style.text, file, line());
    }
    if (ts.isRegularExpressionLiteral(node) && /\(\?<[=!]/.test(node.text)) {
      const entry = patterns['lookbehind_assertion'];
      look('(?<=', [entry], `${file}:${line()}`, 'Match what comes before, too.');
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
