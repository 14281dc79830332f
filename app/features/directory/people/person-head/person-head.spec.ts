import { Component } from '@app/kit';
import type { PersonRecord } from '@app/data/people/people.models';
import { eventLayer } from '@app/testing/event-layer';
import { person } from '@demo/records';
import './person-head.component';

const startChat = vi.fn();

@Component({ selector: 'txPersonCard', transclude: true, template: '<div ng-transclude></div>' })
export class CardStandIn {
  isChatEnabled = () => true;
  scheduleMeetingEnabled = () => false;
  startChat = startChat;
}

describe("the header of a person's card", () => {
  const open = vi.fn();

  function show(given?: Partial<PersonRecord>, card = 'div') {
    const { host } = eventLayer({
      fakes: { $txDialog: { open: open.mockReturnValue({ result: Promise.resolve() }) } },
    }).render(
      `<tx-app><${card}><tx-person-card-header person="person"></tx-person-card-header></${card}></tx-app>`,
      { person: given && person(given) },
    );
    const buttons = [...host.querySelectorAll<HTMLElement>('.tx-action')];
    const names = buttons.map(({ textContent }) => textContent!.trim());
    return { host, names, press: (name: string) => buttons[names.indexOf(name)]!.click() };
  }

  it.each<[Partial<PersonRecord> | undefined, string[]]>([
    [{ email: 'a@b.test', show_email: true, phone: '1', show_phone: true }, ['Email', 'Phone']],
    [{ email: 'a@b.test', show_email: false, phone: '1', show_phone: false }, []],
    [{ email: '', show_email: true, website: 'b.test' }, ['Website']],
    [undefined, []],
  ])('offers the ways to reach %j that they have and let others see', (given, expected) => {
    expect(show(given).names).toEqual(expected);
  });

  it('passes on what the card around it offers', () => {
    const { names, press } = show({ email: '' }, 'tx-person-card');
    expect(names).toEqual(['Chat']);
    press('Chat');
    expect(startChat).toHaveBeenCalledOnce();
  });

  it('shows the picture over the whole screen', () => {
    const { host } = show({ app_picture: '/ann.png' });
    host.querySelector<HTMLElement>('.who button')!.click();
    expect(open.mock.lastCall![1]).toMatchObject({ inputs: { image: '/ann.png' } });
  });
});
