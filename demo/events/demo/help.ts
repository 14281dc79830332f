/*
 * Builds the information booths of the demo event, spread over two modules: 29 for visitors and 40
 * for the crew. Modules list their booths by id, and booths point to further ones through `more`,
 * so removing a booth means removing its id from those lists as well.
 */
import { action, booth, infoboothModule } from '../../records';
import type { Records } from '../assemble';
import { COFFEE_BAR, GARDEN, GROUND_FLOOR, REGISTRATION } from './venue';

/**
 * Returns a part for `event()`, which also writes the event's name into nested records such as the
 * actions of booth 17.
 */
export function help(): Partial<Records> {
  // The booths differ in what they fill in. Booth 14 adds panels, a banner and places; 15 shows an
  // image as its icon where others name one by text; 17 has empty content and presents two actions
  // instead. An action's `value` is text whatever the action does, which is why the map's place id
  // goes through `String`. Booth 18 names module 40 itself, while the others leave the module to
  // the default of `booth`. Its third door answers challenge 4 of the game.
  return {
    infoboothModule: [
      infoboothModule({ module: 29, infobooths: [12, 14, 15, 16, 17] }),
      infoboothModule({ module: 40, infobooths: [18] }),
    ],
    booth: [
      booth({
        id: 12,
        title: 'Wifi',
        content: `<p>Choose the network <b>Morrowfield Guest</b>. There is no password.</p>
          <p>In the walled garden it is slow. We think of that as a feature.</p>`,
        more: [14],
      }),
      booth({
        id: 14,
        title: 'Food and drink',
        content: `<p>Tea and coffee are free all day. Lunch is served from 12:00 to 14:00 in the walled
          garden, or under its roof when it rains.</p>`,
        content_panels: [
          {
            id: 1,
            title: 'Lunch today',
            content: `<ul><li>Squash soup with rye bread</li><li>Lentil pie, pickled cabbage</li>
              <li>Apple crumble</li></ul>`,
          },
          {
            id: 2,
            title: 'Allergies',
            content:
              '<p>Each dish has a card with its ingredients. Ask the crew in green aprons.</p>',
          },
        ],
        banner_img: '/img/lunch.png',
        location: [COFFEE_BAR, GARDEN],
        more: [15, 12],
        icon_text: 'restaurant',
      }),
      booth({
        id: 15,
        title: 'Getting here',
        content: `<p>Take tram 2 to <i>Mill Bridge</i> and follow the blue line on the pavement for four
          minutes. Bicycles can be left in the yard.</p>`,
        location: [GROUND_FLOOR],
        icon_toggle: 'img',
        icon_img: '/img/tram.png',
      }),
      booth({
        id: 16,
        title: 'Accessibility',
        content: `<p>All rooms are reached without steps. There is a quiet room beside the registration
          desk, and sign language in the main hall.</p><p>Call <a href="tel:+442079460001">020 7946
          0001</a> and somebody comes to you.</p>`,
        location: [REGISTRATION],
        more: [15],
        icon_text: 'accessible',
      }),
      booth({
        id: 17,
        title: 'Lost and found',
        content: '',
        icon_text: 'umbrella',
        infobooth_toggle: 'actions',
        actions: [
          action({
            id: 31,
            action: 'OPEN_DIALOG',
            value: 'Umbrellas, scarves and one left shoe wait for you at the registration desk.',
          }),
          action({ id: 32, action: 'OPEN_MAP', value: String(GROUND_FLOOR) }),
        ],
      }),
      booth({
        id: 18,
        module: 40,
        title: 'Crew handbook',
        content: `<p>Radio channel 4. The lantern key hangs behind the third door; nobody goes home before
          the projector has cooled down.</p>`,
        icon_text: 'badge',
      }),
    ],
  };
}
