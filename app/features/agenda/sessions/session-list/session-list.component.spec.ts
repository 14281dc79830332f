import { EMPTY, NEVER, of, type Observable } from 'rxjs';
import { Component, inject } from '@app/kit';
import { eventLayer } from '@app/testing/event-layer';
import { Pindrop } from '@app/features/agenda/maps/maps.models';
import { agendaModule, pindrop, session, track } from '@demo/records';
import '../sessions-fetcher.service';
import { FilterMode, type SessionFilter } from '../session-filter';
import { AgendaFilter, Session, type SessionRecord } from '../sessions.models';
import type { SessionListComponent } from './session-list.component';
import './session-list.component';

const settings = agendaModule();

@Component({ selector: 'txAgendaModule', transclude: true, template: '<div ng-transclude></div>' })
export class AgendaStub {
  records = { lists: { sessions: 'loaded' } };
  isFilterLoading = () => true;
  getAgendaModule = () => settings;
  getAppUrl = () => 'demo';
  getModuleId = () => 20;
}

describe('the session list', () => {
  const state = { params: {} as Record<string, unknown>, go: vi.fn() };
  const history: Record<string, unknown> = {};
  const show = vi.fn<() => Observable<SessionFilter | undefined>>();
  let layer: ReturnType<typeof eventLayer>;
  let list: SessionListComponent;
  let me: object | undefined;

  beforeEach(() => {
    vi.useFakeTimers({ now: Date.parse('2027-05-05T08:00Z') });
    Object.assign(state, { params: {} });
    Object.assign(history, { date: Date.parse('2027-05-05T00:00+01:00'), search: undefined });
    me = { personal_agenda: [3] };
    settings.filters_limit_results = false;
    for (const fake of [state.go, show]) fake.mockReset();
    layer = eventLayer({
      fakes: { $state: state as never, filterService: { show } as never },
      frame: { getApp: () => ({ timezone: 'Europe/London' }) },
      me: () => me,
      place: history,
    });
  });
  afterEach(() => void vi.useRealTimers());

  function open(sessions: Partial<SessionRecord>[], params: Record<string, unknown> = {}) {
    state.params = params;
    layer.run(() => inject(Session)).cache.push(sessions.map(session));
    const { element } = layer.render(
      '<tx-app><tx-agenda-module><tx-agenda-module-list></tx-agenda-module-list></tx-agenda-module></tx-app>',
    );
    list = element.find('tx-agenda-module-list').controller('txAgendaModuleList');
  }
  const ids = () => list.getSelectedSessionDay().map(({ id }) => id);

  it('keeps to its agenda, the selected day and the filter of the address', () => {
    open(
      [
        { id: 1, tracks: [3], start: '2027-05-05T20:00Z' },
        { id: 2, tracks: [3], start: '2027-05-05T07:00Z' },
        { id: 3, tracks: [4] },
        { id: 4, tracks: [3], agenda: 21 },
        { id: 5, tracks: [3], start: '2027-05-06T07:00Z' },
      ],
      { filters: ['3', 'abc'], locations: ['', '1.5'], filterMode: 'none' },
    );
    expect(list.getCurrentFilter()).toEqual({
      filters: [3],
      locations: [],
      filterMode: 'additive',
    });
    expect(ids()).toEqual([2, 1]);
  });

  it('follows the clock and the records at the next check', () => {
    open([{ id: 1, start: '2027-05-05T09:00Z', end: '2027-05-05T10:00Z' }]);
    const before = list.sessions_by_day;
    layer.check();
    expect(list.sessions_by_day).toBe(before);
    vi.setSystemTime(Date.parse('2027-05-05T09:00Z'));
    layer.check();
    expect(list.sessions_by_day).not.toBe(before);
    layer.run(() => inject(Session)).cache.push(session({ id: 2 }));
    layer.check();
    expect(ids()).toEqual([1, 2]);
  });

  it.each([
    ['2027-05-06T00:30Z', true],
    ['2027-05-06T06:00Z', false],
  ])('keeps the chosen day, and the place in it, for the same evening: %s', (time, isKept) => {
    open([]);
    const { date } = list;
    list.setValue(undefined);
    layer.check();
    list.setValue(date);
    layer.check();
    history['scrollTop'] = 300;
    vi.setSystemTime(Date.parse(time));
    open([]);
    expect([list.date, history['scrollTop']]).toEqual(
      isKept ? [date, 300] : [undefined, undefined],
    );
  });

  it.each([
    ['heat', false, true],
    ['frost', false, false],
    ['heat', true, false],
    ['wind', true, true],
  ])('sends to another day only where that helps: %s', (search, showMySchedule, helps) => {
    const start = '2027-05-06T07:00Z';
    open([{ id: 1 }, { id: 2, title: 'Heat', start }, { id: 3, title: 'Wind', start }]);
    Object.assign(list, { showMySchedule });
    list.search.text = search;
    expect(list.isFoundElsewhere()).toBe(helps);
  });

  it('keeps to the own schedule for the way back, as long as somebody is signed in', () => {
    open([{ id: 1 }]);
    list.onMySchedule();
    open([]);
    expect(list.showMySchedule).toBe(true);
    me = undefined;
    open([]);
    expect(list.showMySchedule).toBe(false);
  });

  it('asks for the free places again when the page is seen again, once', () => {
    open([{ id: 1 }]);
    const asked = () => layer.sent.filter((path) => path.endsWith('/capacity/')).length;
    const before = asked();
    for (const name of ['pause', 'resume', 'resume']) document.dispatchEvent(new Event(name));
    layer.check();
    expect(asked()).toBe(before + 1);
  });

  it('opens the filter when the address asks for it, and writes down what was chosen', async () => {
    const chosen = { filters: [3], locations: [], filterMode: FilterMode.Subtractive };
    show.mockReturnValue(of(chosen));
    layer.run(() => inject(AgendaFilter)).cache.push(track({ id: 3 }));
    open([{ id: 1, tracks: [3] }, { id: 2 }], { tracksOpen: true });
    await vi.advanceTimersByTimeAsync(50);
    expect(ids()).toEqual([1]);
    expect(state.go).toHaveBeenCalledExactlyOnceWith(
      '.',
      { ...chosen, tracksOpen: false },
      { location: 'replace' },
    );
    settings.filters_limit_results = true;
    list.clearFilters();
    expect(list.getCurrentFilter()).toEqual({ ...chosen, filters: [] });
  });

  it('opens the filter once all is there that can be chosen', () => {
    show.mockReturnValue(EMPTY);
    open([{ id: 1, tracks: [3], location: [40] }], { tracksOpen: true });
    layer.run(() => inject(AgendaFilter)).cache.push(track({ id: 3 }));
    layer.check();
    expect(show).not.toHaveBeenCalled();
    const place = pindrop({ id: 40 });
    layer.run(() => inject(Pindrop)).cache.push(place);
    layer.check();
    expect(show.mock.lastCall).toMatchObject([{ allFilters: [{ id: 3 }], allLocations: [place] }]);
  });

  it('opens one filter, though its script takes longer than a second tap', () => {
    show.mockReturnValue(NEVER);
    open([{ id: 1 }]);
    for (let tap = 0; tap < 2; tap++) list.openFilterDialog(true);
    expect(show).toHaveBeenCalledOnce();
  });

  it('does not take a dialog for open that had nothing to offer', () => {
    show.mockReturnValue(EMPTY);
    open([{ id: 1 }]);
    list.openFilterDialog(true);
    list.updateUrl();
    expect(state.go).toHaveBeenLastCalledWith(
      '.',
      expect.objectContaining({ tracksOpen: false }),
      expect.anything(),
    );
  });
});
