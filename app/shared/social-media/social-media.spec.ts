import { olderLayer } from '@app/testing/older-layer';
import { parsersModule } from './parsers';
import { linksOf } from './social-links';
import './social-media.component';

describe('the accounts that people name', () => {
  const twitter = 'https://twitter.com';
  const modules = [parsersModule.name];

  it.each([
    ['twitter', 'ann , @bob', [`${twitter}/ann`, `${twitter}/@bob`], ['@ann', '@bob']],
    ['Twitter', `${twitter}/@ann, twitter.com/bob`, [`${twitter}/@ann`, `${twitter}/bob`]],
    ['instagram', 'tallow.lane', ['https://www.instagram.com/tallow.lane']],
    ['linkedin', 'https://work.test/in/ann', ['https://work.test/in/ann'], ['linkedin']],
    // One button is enough.
    ['youtube', 'films, films', ['https://www.youtube.com/films']],
    // Neither a script nor the device's own files, nor a name that would lead into this page.
    ['linkedin', 'javascript:alert(1), file:///etc/hosts, ann, ', []],
  ])('on %s as "%s" lead there', (site, info, addresses, texts?: string[]) => {
    const parser = olderLayer({ modules }).get('$txSocialMediaParser').get(site.toLowerCase());
    const links = linksOf({ site, info }, parser);
    expect(links.map(({ href }) => href)).toEqual(addresses);
    if (texts) expect(links.map(({ text }) => text)).toEqual(texts);
  });

  it('are links of a network, and follow the record', () => {
    const layer = olderLayer({ modules });
    const { host, scope } = layer.render(
      '<div><tx-social-media social-media="entry"></tx-social-media></div>',
      { entry: { site: 'twitter', info: 'ann' } },
    );
    Object.assign(scope, { entry: { site: 'twitter', info: 'ann, bob' } });
    layer.check();
    const links = [...host.querySelectorAll('a')];
    expect(links.map(({ href }) => href)).toEqual([`${twitter}/ann`, `${twitter}/bob`]);
    expect(links.map(({ ariaLabel, title }) => [ariaLabel, title])).toEqual([
      ['twitter', '@ann'],
      ['twitter', '@bob'],
    ]);
  });
});
