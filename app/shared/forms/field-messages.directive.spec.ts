import { olderLayer } from '@app/testing/older-layer';
import '../languages/translation';
import { focusFirstFault } from './field-messages.directive';

describe('what is said below a field', () => {
  const { render, check } = olderLayer();

  it('comes when the field was left or the form was sent, and describes the field', () => {
    const { host, scope } = render(
      `<form name="form" novalidate>
        <label>E-mail
          <input type="email" ng-model="email" required tx-refusal="refusal" tx-messages>
        </label>
      </form>`,
    );
    document.body.replaceChildren(host);
    const input = host.querySelector('input')!;
    const said = () =>
      document.getElementById(input.getAttribute('aria-describedby')!)!.textContent;
    const say = (type: string) => {
      input.dispatchEvent(new Event(type));
      check();
    };
    expect([said(), input.ariaInvalid]).toEqual(['', null]);
    say('blur');
    expect([said(), input.getAttribute('aria-invalid')]).toEqual(['Required', 'true']);
    focusFirstFault(host);
    expect(document.activeElement).toBe(input);

    input.value = 'ann';
    say('input');
    expect(said()).toBe('Needs to be a valid email address');
    input.value = 'ann@example.com';
    say('input');
    expect([said(), input.getAttribute('aria-invalid')]).toEqual(['', 'false']);

    Object.assign(scope, { refusal: 'Taken' });
    check();
    expect(said()).toBe('Taken');
  });
});
