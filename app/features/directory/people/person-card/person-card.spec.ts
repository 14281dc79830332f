import { inject } from '@app/kit';
import type { AppRecord } from '@app/data/app/app.models';
import { People, type PersonRecord } from '@app/data/people/people.models';
import '@app/features/agenda/sessions/sessions.routes';
import { Session } from '@app/features/agenda/sessions/sessions.models';
import { $txMeetingsLocations } from '@app/features/social/meetings/meetings.models';
import { SidebarRightService } from '@app/shared/frame/drawers/sidebars';
import { Module } from '@app/shell/modules/modules.models';
import { eventLayer } from '@app/testing/event-layer';
import { later } from '@app/testing/network';
import { app, meetingPlace, module, person, session, socialInfo } from '@demo/records';
import '../people-fetcher.service';
import '../people.routes';
import './person-card.component';

const go = vi.fn();
const open = vi.spyOn(SidebarRightService.prototype, 'open').mockResolvedValue(undefined as never);
const tell = vi.fn();
const CHATS = 'apps/demo/chats/';

interface Given {
  /** The signed-in attendee's id. */
  me?: number;
  event?: Partial<AppRecord>;
  record?: Partial<PersonRecord>;
  places?: object[];
  answers?: Record<string, unknown>;
}

function card({ me, event, record, places = [meetingPlace()], answers = {} }: Given = {}) {
  const shown = app(event);
  const layer = eventLayer({
    answers,
    fakes: { $txDialog: {}, $txFailures: { tell } },
    frame: { getApp: () => shown },
    go,
    me: () => (me ? person({ id: me }) : undefined),
    params: { personId: '7-ann-lee' },
  });
  const cached = layer.run(() => ({
    modules: inject(Module).cache,
    people: inject(People).cache,
    places: inject($txMeetingsLocations).cache,
    sessions: inject(Session).cache,
  }));
  cached.people.push([person({ id: 7, ...record }), person({ id: 9 })]);
  cached.places.push(places);
  const page = layer.render('<tx-app><tx-person-card></tx-person-card></tx-app>');
  const bar = () => [...page.host.querySelectorAll<HTMLElement>('.tx-tab-bar button')];
  const names = () => bar().map(({ textContent }) => textContent!.trim());
  const press = (name: string) => {
    bar()[names().indexOf(name)]!.click();
    layer.check();
  };
  return { ...layer, ...cached, ...page, names, press };
}

beforeEach(() => void [go, open, tell].forEach((fake) => fake.mockClear()));

describe("a person's card", () => {
  it.each<[string, Given, string[]]>([
    ['another attendee', { me: 9 }, ['Chat', 'Meet']],
    ['a visitor', {}, ['Chat', 'Meet']],
    ['the person', { me: 7 }, []],
    [
      'somebody in an event without both',
      { event: { can_chat: false, meetings_enabled: false } },
      [],
    ],
    ['somebody in an event without places to meet', { places: [] }, ['Chat']],
    [
      'somebody whom the person does not want',
      { record: { chat_enabled: false, meetings_can_be_invited: false } },
      [],
    ],
  ])('offers to %s what they can do', (_who, given, expected) => {
    expect(card(given).names()).toEqual(expected);
  });

  it("asks for the person's links where the event did not open with any", async () => {
    const answers = { 'apps/demo/social-info/': [socialInfo({ profile: 7 })] };
    const { host, settle } = card({ answers });
    await settle();
    expect(host.textContent).toContain('Social Media');
  });

  it('starts one chat, however often it is asked, and leads there', async () => {
    const { press, sent, settle } = card({ me: 9, answers: { [CHATS]: later({ id: 40 }) } });
    press('Chat');
    press('Chat');
    await settle();
    expect(sent.filter((request) => request === `POST ${CHATS}`)).toHaveLength(1);
    expect(go).toHaveBeenCalledExactlyOnceWith('app.chat', { chatId: 40, senderId: 7 });
  });

  it('leads nobody to the chat who has gone elsewhere', async () => {
    const { press, scope, settle } = card({ me: 9, answers: { [CHATS]: later({ id: 40 }) } });
    press('Chat');
    scope.$destroy();
    await settle();
    expect(go).not.toHaveBeenCalled();
  });

  it('tells when no chat could be started, and tries again', async () => {
    const { press, sent, settle } = card({ me: 9, answers: { [CHATS]: 500 } });
    for (let times = 1; times <= 2; times++) {
      press('Chat');
      await settle();
      expect(tell).toHaveBeenCalledTimes(times);
    }
    expect(sent.filter((request) => request === `POST ${CHATS}`)).toHaveLength(2);
  });

  it('asks visitors to sign in for a chat, and lets them look for a time to meet', () => {
    const { press, sent } = card();
    press('Chat');
    expect(open).toHaveBeenCalledOnce();
    expect(sent).not.toContain(`POST ${CHATS}`);
    press('Meet');
    expect(go).toHaveBeenCalledExactlyOnceWith('app.meetings.schedule.people', { personId: 7 });
  });

  it('lists the sessions in which somebody takes part, agenda by agenda', () => {
    const { check, modules, sessions, texts } = card();
    modules.push([
      module({ id: 20, type: 'agenda', name: 'Programme' }),
      module({ id: 21, type: 'agenda', name: 'Workshops' }),
      module({ id: 22, type: 'agenda', name: 'Tours' }),
    ]);
    const groups = [{ id: 1, title: 'Panel', order: 1, people: [7] }];
    const nobody = { id: 2, title: 'Hosts', order: 2 };
    sessions.push([
      session({ id: 1, agenda: 21, title: 'Kerbs', participant_groups: groups }),
      session({ id: 2, agenda: 20, title: 'Rain', speakers: [7] }),
      session({ id: 3, agenda: 20, title: 'Trams', speakers: [9], participant_groups: [nobody] }),
    ]);
    check();
    expect(texts('tx-person-card-sessions :is(h2, h3)')).toEqual([
      'Programme',
      'Rain',
      'Workshops',
      'Kerbs',
    ]);
  });
});
