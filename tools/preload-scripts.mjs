// After the build: has index.html ask at once for every script that the first one needs, the largest first. The
// build tool names ten of them; each one found late costs a slow phone a way to the server and back. A script asks,
// because links would be read first and hold up the event's first records.
import { readFileSync, statSync, writeFileSync } from 'node:fs';

const FOLDER = 'dist/browser/';
const page = readFileSync(`${FOLDER}index.html`, 'utf8');
const [, main] = page.match(/<script src="(main[^"]*\.js)"/);
const needed = new Set();

function follow(file) {
  const text = readFileSync(FOLDER + file, 'utf8');
  for (const [, name] of text.matchAll(/(?:from|import)\s*"\.\/([^"]+\.js)"/g)) {
    if (needed.has(name)) continue;
    needed.add(name);
    follow(name);
  }
}

follow(main);
const size = (file) => statSync(FOLDER + file).size;
const files = [...needed].sort((a, b) => size(b) - size(a));
const ask = `<script>
      for (const href of ${JSON.stringify(files)})
        document.head.append(Object.assign(document.createElement('link'), { rel: 'modulepreload', href }));
    </script>`;
const bare = page.replace(/<link rel="modulepreload"[^>]*>/g, '');
writeFileSync(`${FOLDER}index.html`, bare.replace('</title>', `</title>${ask}`));
