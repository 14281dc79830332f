import { inject } from '@app/kit';
import { People } from '@app/data/people/people.models';
import { eventLayer } from '@app/testing/event-layer';
import { person } from '@demo/records';
import './meetings-notifications.service';

it.each([
  ['a visitor', undefined, undefined, false],
  ['who may invite', 5, { meetings_can_invite: true }, false],
  ['who may not', 5, { meetings_can_invite: false }, true],
  ['somebody whose record is not there', 5, undefined, true],
])('for %s scheduling is disabled: %s', (_who, id, record, isDisabled) => {
  const layer = eventLayer({
    fakes: { $txDialog: {} },
    me: () => (id ? person({ id }) : undefined),
  });
  if (record) layer.run(() => inject(People)).cache.push(person({ id, ...record }));
  expect(layer.get('$txMeetingsNotifications').isSchedulingDisabled()).toBe(isDisabled);
});
