/*
 * Supplies the alerts and the chats with their messages. `conversation` turns short lines into
 * message records, and `lastOf` copies the final one into its chat as a preview. The order
 * matters: whatever changes a message has to happen before `lastOf` reads it, or preview and
 * message differ.
 */
import type { ChatMessageRecord } from '@app/features/social/chat/chat.models';
import { alert, chat, chatMessage } from '../../records';
import type { Records } from '../assemble';
import type { Times } from '../times';
import { ANN, BEN } from './people';

/**
 * This id and the next are exported because the event setup puts them on Ann's lists of read and
 * archived alerts.
 */
export const READ_ALERT = 6;
export const ARCHIVED_ALERT = 7;

/**
 * Alerts for certain people name their groups either by bare id or as an object with an `id`;
 * alerts 2 and 3 show both for the same group. These ids repeat constants from the people file and
 * must match them. The negative count in alert 8 sets its start ahead of now.
 */
export function alerts({ at, ago }: Times): Partial<Records> {
  return {
    alert: [
      alert({
        id: 1,
        title: 'The keynote has moved upstairs',
        description: 'It takes place in the main hall, first floor.',
        description_rich:
          '<p>It takes place in the <b>main hall</b>, first floor. The lift is behind the bar.</p>',
        start: ago(45),
      }),
      alert({
        id: 2,
        title: 'Speakers: sound check',
        description: 'Please be at the stage ten minutes before your talk.',
        start: ago(120),
        groups: ['pg-1'],
      }),
      alert({
        id: 3,
        title: 'Speakers: dinner at eight',
        description: 'A table is reserved for you under the lime tree.',
        start: ago(30),
        groups: [{ id: 'pg-1' }],
      }),
      alert({
        id: 4,
        title: 'Organising team: projector',
        description: 'Somebody please wake the projector in the river room.',
        start: ago(25),
        groups: ['pg-3'],
      }),
      alert({
        id: 5,
        title: 'Lunch is served',
        description: 'From 12:00 to 14:00 in the walled garden.',
        start: ago(90),
        alert_type: 'list',
      }),
      alert({
        id: READ_ALERT,
        title: 'Welcome!',
        description: 'Your badge is waiting at the registration desk.',
        start: at(-1, '08:00'),
      }),
      alert({
        id: ARCHIVED_ALERT,
        title: 'Trams are late today',
        description: 'Allow ten more minutes from the station.',
        start: at(-1, '08:30'),
      }),
      alert({
        id: 8,
        title: 'Cake in the yard',
        description: 'First come, first served.',
        start: ago(-10),
      }),
    ],
  };
}

/** Sender, text and when it was sent. */
type Line = [number, string, string];

export function chats({ at, ago }: Times): Partial<Records> {
  const withBen = conversation(40, 400, [
    [ANN, 'Is the bakery really open on a conference day?', ago(95)],
    [BEN, 'It is open on every day that ends in y.', ago(93)],
    [ANN, 'Then keep me two of the ones with poppy seeds, please.', ago(60)],
    [BEN, 'Two are in the bag with your name on it. When do you come by?', ago(14)],
  ]);
  // Leaves Ben's latest message unread by Ann. `conversation` gave each message its own array, so
  // the earlier ones still count as read by both.
  withBen[withBen.length - 1].read_by = [BEN];
  const withNgozi = conversation(41, 420, [
    [3, 'May I use your photograph of the test kerb tomorrow?', at(-1, '17:55')],
    [ANN, 'Of course. I will send you the large one tonight.', at(-1, '18:20')],
    [3, 'It looks wonderful on the big screen. Thank you!', at(0, '07:40')],
  ]);
  const ofOthers = conversation(43, 440, [
    [24, 'Lunch at the long table?', ago(200)],
    [BEN, 'I will bring the bread.', ago(195)],
  ]);
  // Chat 42 has no messages and therefore no preview; `lastOf` could not make one from an empty
  // list. Chat 43 is one in which Ann has no part.
  return {
    chat: [
      chat({ id: 40, peers: [ANN, BEN], r_last_message: lastOf(withBen) }),
      chat({ id: 41, peers: [3, ANN], r_last_message: lastOf(withNgozi) }),
      chat({ id: 42, peers: [ANN, 18] }),
      chat({ id: 43, peers: [24, BEN], r_last_message: lastOf(ofOthers) }),
    ],
    chatMessage: [...withBen, ...withNgozi, ...ofOthers],
  };
}

/**
 * Ids count up from `firstId`, so the conversations need ranges that do not overlap: the one that
 * starts at 400 has room for twenty messages before it meets 420. Lines must be given from oldest
 * to newest, as `lastOf` goes by position and not by time.
 */
function conversation(chat: number, firstId: number, lines: Line[]): ChatMessageRecord[] {
  // Readers are taken from the senders, each once. Somebody who wrote nothing would not appear as
  // a reader.
  const everybody = [...new Set(lines.map(([sender]) => sender))];
  return lines.map(([sender, text, created], index) =>
    chatMessage({ id: firstId + index, chat, sender, text, created, read_by: [...everybody] }),
  );
}

function lastOf(messages: ChatMessageRecord[]) {
  // Fails on an empty list, because there is no last element to take apart.
  const { sender, text, created, read_by } = messages[messages.length - 1];
  return { sender, text, created, read_by: [...read_by] };
}
