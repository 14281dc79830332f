import { ScriptDownloader } from './script-downloader.service';

it('brings a script into the page once', () => {
  const scripts = new ScriptDownloader();
  const address = 'https://maps.test/a.js';
  for (const one of [address, address, '']) scripts.getScript(one);
  expect(document.querySelectorAll('script[src]')).toHaveLength(1);
});
