import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { olderLayer } from '@app/testing/older-layer';
import './align-language.directive';
import { loadTable, tableNow, type TranslationKey } from './languages';
import { TranslatePipe } from './translate.pipe';
import { speak } from './translation';

const key = 'SIDEBAR_LEFT_TERMS_AND_CONDITIONS';
const text = 'Terms & Conditions';
const withLength = 'FEED_POST_MAXLENGTH';

afterEach(() => speak('en'));

describe('the texts of the older layer', () => {
  it('are plain in code and escaped once in the page', () => {
    const { get, render } = olderLayer();
    const { host } = render(
      `<div>
        <p title="{{ key | translate }}">{{ key | translate }}</p>
        <p translate="${key}"></p>
        <p translate>${key}</p>
        <p translate="{{ key }}"></p>
      </div>`,
      { key },
    );
    const shown = [...host.querySelectorAll('p')].map((p) => p.innerHTML);
    expect(shown).toEqual(Array(4).fill('Terms &amp; Conditions'));
    expect([host.querySelector('p')!.title, get('$translate').instant(key)]).toEqual([text, text]);
  });

  it('take values by name and evaluate nothing', () => {
    const { get, render, check } = olderLayer();
    const { host, scope } = render(
      `<p translate="${withLength}" translate-values="{ length: length }"></p>`,
      { length: 0 },
    );
    expect(host.textContent).toContain('0');
    Object.assign(scope, { length: 300 });
    check();
    expect(host.textContent).toContain('300');

    const { instant } = get('$translate');
    expect(instant(withLength, { length: 300 })).toBe(host.textContent);
    const typed = '<b>{{constructor.constructor("return 6 * 7")()}}</b>';
    for (const other of [typed, 'constructor']) {
      expect(instant(other as TranslationKey)).toBe(other);
    }
    expect(render(`<p translate="{{ typed }}"></p>`, { typed }).host.children).toHaveLength(0);
  });

  it('follow the language, and leave empty what it leaves empty', async () => {
    const { render, check } = olderLayer();
    const { host } = render(
      `<p>
        <b translate="${key}"></b>{{ 'TEST_TRANSLATION' | translate }}
        <i>{{ '${key}' | unlessEnglish: 'Our terms' }}</i><i>{{ undefined | unlessEnglish: 'Soon' }}</i>
      </p>`,
    );
    const own = () => [...host.querySelectorAll('i')].map(({ textContent }) => textContent);
    expect(own()).toEqual(['Our terms', 'Soon']);
    const arabic = await loadTable('ar');
    speak('ar');
    check();
    expect(host.querySelector('b')!.nextSibling!.textContent!.trim()).toBe(arabic.TEST_TRANSLATION);
    expect([host.querySelector('b')!.textContent, ...own()]).toEqual([
      arabic[key],
      arabic[key],
      '',
    ]);
  });
});

@Component({
  template: `{{ key | translate }}, {{ 'TEST_TRANSLATION' | translate }}.`,
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class NewerScreen {
  protected readonly key = key;
}

it('the texts of the newer layer are the same, and follow the language, too', async () => {
  const screen = TestBed.createComponent(NewerScreen);
  screen.detectChanges();
  expect(screen.nativeElement.textContent).toBe(`${text}, ${tableNow('en')!.TEST_TRANSLATION}.`);
  const german = await loadTable('de');
  speak('de');
  screen.detectChanges();
  expect(screen.nativeElement.textContent).toBe(`${german[key]}, ${german.TEST_TRANSLATION}.`);
});

it.each([
  ['ثلاثة', true],
  ['كتاب', true],
  ['Hello', false],
  ['', false],
  [undefined, false],
])('a field with "%s" is marked right-to-left: %s', (text, isRightToLeft) => {
  const { host } = olderLayer().render('<input ng-model="text">', { text });
  expect(host.classList.contains('align-language')).toBe(isRightToLeft);
  expect(host.classList.contains('align-language-right')).toBe(!isRightToLeft);
});
