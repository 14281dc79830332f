/*
 * Runs the language screen inside a rendered `tx-app`, with fakes in place of the services that it
 * calls. The fakes and `on-complete` write to one list, `happened`, so a test can check the order
 * of steps across services. What differs between tests is the load handed to open(), which decides
 * whether reading the event again succeeds.
 */
import { olderLayer } from '@app/testing/older-layer';
import { shell } from '@app/testing/shell';
import { app, language } from '@demo/records/event';
import './change-language.component';

const languages = [
  language({ language_code: 'en', title: 'English' }),
  language({ language_code: 'fr', title: 'Français' }),
];
shell({ getApp: () => app({ languages }) });

function open(load: () => Promise<void>) {
  const happened: string[] = [];
  // Without a detail the entry still ends in a space, hence 'stamp ' and 'complete ' in the
  // expectations.
  const note = (name: string) => (detail?: string) => void happened.push(`${name} ${detail ?? ''}`);
  const toast = (kind: string) => async (text: unknown) => void happened.push(`${kind}: ${text}`);
  const layer = olderLayer({
    params: {},
    fakes: {
      i18nService: {
        getLanguage: () => 'en',
        setLanguage: async (app, code) => void happened.push(`${app} in ${code}`),
      },
      $txBootstrapper: { full: load },
      $txNavigation: { stamp: note('stamp'), back: note('back') } as never,
      $txToast: { notify: toast('notify'), success: toast('success'), error: toast('error') },
    },
  });
  const { host, scope } = layer.render(
    `<tx-app><tx-languages on-complete="complete"></tx-languages></tx-app>`,
    { complete: note('complete') },
  );
  const select = host.querySelector('select')!;
  return {
    happened,
    select,
    cancel: () => host.querySelector('button')!.click(),
    leave: () => scope.$destroy(),
    choose: (title: string) => {
      // Finds the option by its visible title, so the tests do not depend on the values that the
      // template gives its options.
      select.value = [...select.options].find(({ text }) => text === title)!.value;
      select.dispatchEvent(new Event('change'));
      const form = host.querySelector('form')!;
      form.dispatchEvent(new Event('submit'));
      // The second submit meets `isChanging`, which the first one sets before it waits for
      // anything. A list with each step once shows that it did nothing.
      form.dispatchEvent(new Event('submit'));
    },
  };
}

/**
 * Ends in a later task instead of at once, so the change is still under way when a test calls
 * leave().
 */
const loads = () => new Promise<void>((done) => setTimeout(done));

describe('changing the language', () => {
  it('reads the event again in the new language, then goes back', async () => {
    const { happened, select, choose } = open(loads);
    expect(select.selectedOptions[0]!.text).toBe('English');
    choose('Français');
    await vi.waitFor(() =>
      expect(happened).toEqual([
        'stamp ',
        'demo in fr',
        'notify: Changing App Language',
        'complete ',
        'success: App Language Changed',
      ]),
    );
  });

  it('stays, with the new language in force, when the texts of the event do not come', async () => {
    // submit() sets the language before it loads the event, and does not set it back when the load
    // fails.
    const { happened, choose } = open(() => Promise.reject(new Error('offline')));
    choose('Français');
    await vi.waitFor(() => expect(happened.at(-1)).toContain('error: The language has been'));
    expect(happened).not.toContain('complete ');
  });

  it('moves nobody who has left the screen meanwhile', async () => {
    const { happened, choose, leave } = open(loads);
    choose('Français');
    leave();
    // submit() shows this toast after the point where it may call onComplete(), so by now a
    // 'complete ' would be in the list.
    await vi.waitFor(() => expect(happened.at(-1)).toContain('success'));
    expect(happened).not.toContain('complete ');
  });

  it('changes nothing when cancelled', () => {
    const { happened, cancel } = open(loads);
    cancel();
    expect(happened).toEqual(['stamp ', 'back ']);
  });
});
