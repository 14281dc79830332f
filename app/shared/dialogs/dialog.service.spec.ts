import type { TransitionService } from '@uirouter/angularjs';
import { Component } from '@app/kit';
import { olderLayer } from '@app/testing/older-layer';
import { leaveSteps, noteAddress } from './back-steps';
import type { Dialog } from './dialog';
import './dialog.service';

@Component({
  selector: 'txColourPicker',
  inputs: { dialog: '<', startWith: '<' },
  template: '<button ng-click="$ctrl.dialog.close($ctrl.startWith)">{{ $ctrl.startWith }}</button>',
})
class ColourPicker {
  dialog!: Dialog<string>;
  startWith!: string;
}

const element = () => document.querySelector<HTMLDialogElement>('dialog[open]');
const press = (text: string) =>
  [...element()!.querySelectorAll('button')]
    .find((one) => one.textContent!.trim() === text)!
    .click();

describe('dialogs', () => {
  let onTransition: (transition: object) => void;
  const log = { error: vi.fn() };

  function dialogs() {
    const onStart = ((_to, hook) => (onTransition = hook as never)) as TransitionService['onStart'];
    return olderLayer({ fakes: { $transitions: { onStart }, $log: log as never } }).get(
      '$txDialog',
    );
  }
  const drawn = () => vi.waitFor(() => expect(element()).not.toBeNull());

  afterEach(() => document.body.replaceChildren());

  it('show a component with its inputs and give what it closes them with', async () => {
    const { result } = dialogs().open(ColourPicker, {
      label: 'Colour',
      inputs: { startWith: 'red' },
    });
    await drawn();
    expect(element()!.getAttribute('aria-label')).toBe('Colour');
    press('red');
    expect(await result).toBe('red');
    expect(document.querySelector('dialog')).toBeNull();
  });

  it.each([
    ['Escape', () => element()!.close()],
    ['a tap beside them', () => tapOn(element()!)],
    ['going back', () => onTransition({ options: () => ({ source: 'url' }) })],
  ])('are dismissed by %s', async (_how, dismiss) => {
    const confirmed = dialogs().confirm({ title: 'Delete?' });
    await drawn();
    dismiss();
    await expect(Promise.resolve(confirmed)).rejects.toBeUndefined();
    expect(document.querySelector('dialog')).toBeNull();
  });

  it('stay when a drag ends beside them, or when the page moves on by itself', async () => {
    void dialogs().ok({ title: 'Hello' });
    await drawn();
    element()!
      .querySelector('h2')!
      .dispatchEvent(new Event('pointerdown', { bubbles: true }));
    element()!.click();
    onTransition({ options: () => ({ source: 'unknown' }) });
    expect(element()).not.toBeNull();
  });

  it('close one at a time on the way back, and leave no step behind however they close', async () => {
    const service = dialogs();
    const open = () => document.querySelectorAll('dialog[open]').length;
    const first = service.ask({ title: 'First' }, []);
    const second = service.ask({ title: 'Second' }, []);
    await vi.waitFor(() => expect([open(), history.state]).toEqual([2, { dialogs: 2 }]));
    history.back();
    await second.result;
    expect([open(), history.state]).toEqual([1, { dialogs: 1 }]);
    // The next one opens while the browser is still on its way.
    first.close();
    const third = service.ask({ title: 'Third' }, []);
    await vi.waitFor(() => expect([open(), history.state]).toEqual([1, { dialogs: 1 }]));
    third.close();
    await vi.waitFor(() => expect(history.state).toBeNull());
  });

  it('neither hold up the next screen nor undo it when the browser is slow to step back', async () => {
    const service = dialogs();
    const heard = vi.fn();
    addEventListener('popstate', heard);
    onTestFinished(() => removeEventListener('popstate', heard));
    vi.spyOn(history, 'go').mockImplementationOnce(() => undefined);
    const first = service.ask({ title: 'First' }, []);
    await first.opened;
    const closed = performance.now();
    first.close();
    await leaveSteps();
    expect(performance.now() - closed).toBeLessThan(900);
    history.pushState(null, '', '/next');
    noteAddress();
    const second = service.ask({ title: 'Second' }, []);
    await second.opened;
    const push = vi.spyOn(history, 'pushState');
    // Now the browser goes where it was to go then.
    history.go(-3);
    await vi.waitFor(() => expect(push).toHaveBeenCalledTimes(2));
    expect([location.pathname, history.state, !!element()]).toEqual([
      '/next',
      { dialogs: 1 },
      true,
    ]);
    history.back();
    await second.result;
    expect([location.pathname, history.state]).toEqual(['/next', null]);
    expect(heard).not.toHaveBeenCalled();
  });

  it('confirm with OK and refuse with CANCEL', async () => {
    const service = dialogs();
    for (const [button, outcome] of Object.entries({ OK: 'yes', CANCEL: 'no' })) {
      const answer = service.confirm({ title: 'Sure?', content: '<b>Really</b>' });
      await drawn();
      expect(element()!.textContent).toContain('<b>Really</b>');
      press(button);
      expect(
        await answer.then(
          () => 'yes',
          () => 'no',
        ),
      ).toBe(outcome);
    }
  });

  it('show a failure as a text, and never log the request that it came with', async () => {
    const failure = {
      status: 400,
      data: { name: ['x'] },
      config: { headers: { token: 'secret' } },
    };
    void dialogs().error(failure, 'Not saved');
    await drawn();
    expect(element()!.querySelector('h2')!.textContent).toBe('Error');
    expect(element()!.querySelector('p')!.textContent).toBe('Not saved');
    expect(log.error.mock.calls).toEqual([['Not saved']]);
  });

  it('refuse a message without data', () => {
    expect(() => dialogs().ok(undefined as never)).toThrow('No data passed to ok() call');
  });
});

function tapOn(target: HTMLElement): void {
  target.dispatchEvent(new Event('pointerdown', { bubbles: true }));
  target.click();
}
