// npm test: installs what is missing, runs every check, and ends with one line that counts them all.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdirSync, readFileSync, rmSync } from 'node:fs';
import {
  findOrInstallChromium,
  installOldChromium,
  installPackages,
  installWebKit,
} from './prepare.mjs';

installPackages();
process.env.CHROMIUM = findOrInstallChromium();
installWebKit();
installOldChromium();
const REPORTS = '.tmp/reports';
rmSync(REPORTS, { recursive: true, force: true });
mkdirSync(REPORTS, { recursive: true });

let passed = 0;
let failed = 0;

/** Runs one command. Its report tells how many tests it held; a command without one counts as one check. */
const check = (title, command, count) => run(`echo; echo '== ${title}'; ${command}`, count);

/** Runs one beside others: what it says comes at its end. */
const checkBeside = (title, command) =>
  run(`said=$(${command} 2>&1); code=$?; printf '\\n== ${title}\\n%s\\n' "$said"; exit $code`);

async function run(script, count) {
  const [code] = await once(spawn(script, { shell: true, stdio: 'inherit' }), 'close');
  const isGood = code === 0;
  const found = count?.() ?? { passed: isGood ? 1 : 0, failed: isGood ? 0 : 1 };
  passed += found.passed;
  // A command can fail without a failed test: it did not build, or something broke outside the tests.
  failed += found.failed || (isGood ? 0 : 1);
  return isGood;
}

function read(name, count) {
  return () => {
    try {
      return count(JSON.parse(readFileSync(`${REPORTS}/${name}.json`, 'utf8')));
    } catch {
      return { passed: 0, failed: 1 };
    }
  };
}

const vitest = ({ numPassedTests, numFailedTests }) => ({
  passed: numPassedTests,
  failed: numFailedTests,
});
const playwright = ({ stats }) => ({
  passed: stats.expected + stats.flaky,
  failed: stats.unexpected,
});
const toFile = (name) =>
  `--reporters=default --reporters=json --output-file=${REPORTS}/${name}.json`;

// Each of these keeps one core busy. Tests have the machine for themselves: they wait no longer than a while.
const [, , isBuilt] = await Promise.all([
  checkBeside('Lint', 'npm run --silent lint'),
  checkBeside('Types', 'npm run --silent types'),
  checkBeside('Build', 'npm run --silent build'),
]);
await check(
  'Unit tests of the page',
  `npm run --silent unit -- ${toFile('page')}`,
  read('page', vitest),
);
await check(
  'Tests of the demo',
  `npm run --silent unit:demo -- --reporter=default --reporter=json --outputFile=$PWD/${REPORTS}/demo.json`,
  read('demo', vitest),
);
if (isBuilt) await check('Browser tests', 'npm run --silent e2e', read('browser', playwright));

console.log(`\n${passed} passed, ${failed} failed`);
process.exitCode = failed > 0 ? 1 : 0;
