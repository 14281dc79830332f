/*
 * Builds two walls with their posts and comments. The open wall comes from two tables, in which
 * the place of a post decides its id, its age and its number of likes; the moderated wall is
 * written out with fixed ids by two helpers. `feed` joins both into one list of posts and one of
 * comments, so the id ranges of the walls must not meet. Times are counted back from `times.ago`,
 * which keeps the walls recent whenever the demo starts.
 */
import type { CommentRecord, PostRecord } from '@app/features/social/feed/feed.models';
import { comment, feedModule, post } from '../../records';
import type { Records } from '../assemble';
import { crowd } from '../participants';
import type { Times } from '../times';
import { ANN, BEN } from './people';

/**
 * Posts and comments carry this module number, not the id (131 or 132) of the feed module's own
 * record.
 */
const WALL = 36;
const MODERATED_WALL = 37;

/** Author, text and, for some, the name of a photo. Newest first. */
const wall: [number, string, string?][] = [
  [47, 'The soup is back. I repeat: the soup is back.', 'soup'],
  [22, 'Standing room only in the main hall. Worth it.'],
  [
    ANN,
    'Our test street is open at the exhibition. Shoes on, blindfold on, off you go!',
    'test-street',
  ],
  [69, 'Has anybody seen a green umbrella with a wooden duck for a handle?'],
  [
    8,
    'Somebody has rebuilt our model town into one enormous playground. We are keeping it.',
    'model-town',
  ],
  [31, 'Volunteers, the briefing has moved to the garden. Bring your tea.'],
  [
    20,
    'All maps of my talk are here: https://example.org/maps. Print them, please. On paper. Large.',
  ],
  [53, 'Two people told me today that they had changed their heating because of last year’s talk.'],
  [104, 'What was the name of the bench company in the last talk?'],
  [2, 'To the passenger who left a trumpet on the shuttle bus: we have it, and we have tried it.'],
  [63, 'First conference, first question asked in front of people. Still shaking.'],
  [BEN, 'Tallow Lane says hello! Come by between two and four, the bakery is open.', 'tallow-lane'],
  [96, 'Rode here in the rain. Of course I did.'],
  [44, 'River is at 1.4 metres and falling. You may put your shoes back on the floor.'],
  [16, 'Tonight’s lantern walk is nearly full. Five places left.'],
  [87, 'The lime tree in the yard is older than the building. Go and say hello.', 'lime-tree'],
  [58, 'Tram drivers of the world, meet at the model railway at four.'],
  [109, 'I came for the canals and stayed for the arguments about canals.'],
  [
    12,
    'It is 6 degrees warmer by the loading bay than under the arcade. Bring your own thermometer.',
  ],
  [35, 'Thirty-one people signed up for planting on Saturday. We have thirty spades.'],
  [78, 'Drew everybody in the front row during the keynote.', 'front-row'],
  [93, 'Day tickets for the tram are at the registration desk, free for all guests.'],
  [
    3,
    'Thank you for the questions. I have answered sixteen of them in writing and am not done yet.',
  ],
  [72, 'Who has the ladder?'],
  [73, 'I have the ladder.'],
  [28, 'If your ferry was late this morning, that was a seal.', 'seal'],
  [61, 'My café is around the corner: Mill Street 9. Forum badge, half price.'],
  [7, 'Looking for tenants who would answer twelve short questions. I pay in cake.'],
  [99, 'The tap water here is excellent. That is a professional opinion.'],
  [50, 'Three children tested our slide. Verdict: too slow. We are working on it.', 'slide'],
  [91, 'Plum jam at the allotment table, two pounds, all for the new water butt.'],
  [15, 'School street number forty-three has just been approved!'],
  [
    ANN,
    'Slides and measurements: https://example.org/test-streets, and the kerb heights nobody believed.',
  ],
  [66, 'Visiting pilots: the harbour tower is open for you until six.'],
  [40, 'Name this station: it has one bench, two clocks and no train.', 'station'],
  [118, 'Tunnels are just streets that had a good idea.'],
  [24, 'Who from a small council is here? Let us have lunch together at the long table.'],
  [110, 'Delivered 212 parcels before the first talk. Ask me about kerbs.'],
  [84, 'The band is looking for somebody who plays the accordion. Urgently.'],
  [19, 'Walked 9,000 steps without leaving the building.'],
  [57, 'Please give the microphone back. You know who you are.'],
  [
    10,
    'Cargo bike race in the yard at one. Helmets are there, dignity is optional.',
    'cargo-bikes',
  ],
  [75, 'The lock keeper on the canal takes visitors today. Ring twice.'],
  [45, 'Press badges are ready. Tom, yours says Tim. Sorry, Tim.'],
  [21, 'Doors are open. Welcome to Morrowfield, everybody!', 'doors-open'],
];

/** The place of the post in the list above, then author and text. */
const answers: [number, number, string][] = [
  [0, 31, 'Which one is it today?'],
  [0, 47, 'Squash. With the good bread.'],
  [2, BEN, 'Walked into the lamp post twice. Ten out of ten.'],
  [2, 18, 'The ramp is right. I checked. The ramp is right!'],
  [2, ANN, 'From you, that is a medal.'],
  [3, 57, 'A duck? It is on the piano.'],
  [4, 82, 'May I bring thirty pupils tomorrow?'],
  [8, 34, 'Same question here.'],
  [9, 84, 'That is mine, thank you! Is it still in tune?'],
  [10, 3, 'It was a good question. I am still thinking about it.'],
  [11, ANN, 'The one with the poppy seeds, please keep me two.'],
  [13, 14, 'Pumps are running. All quiet in the cellar.'],
  [24, 72, 'Stay where you are.'],
  [29, 114, 'Have you tried wax?'],
  [31, 19, 'Congratulations!'],
  [31, 24, 'Next: ours.'],
  [38, 84, 'Found one. Thank you!'],
  [43, 13, 'Tim here. Thanks.'],
  [44, 25, 'Good to be back.'],
];

/**
 * The table `answers` points at posts by their place in `wall`. A post added at the top moves the
 * others down by one, so each place in `answers` must then grow by one, or the comments land under
 * the wrong posts.
 */
export function feed(times: Times): Partial<Records> {
  const { ago } = times;
  // Id of the newest post; the post at place `index` gets 100 - index. The 45 posts thus take the
  // ids 100 down to 56. Comments do the same subtraction: place 2 becomes post 98, the one about
  // the test street.
  const first = 100;
  // Posts lie 37 steps apart: place 0 is 6 back, place 1 is 43, place 2 is 80. An answer starts
  // from 4 + place * 37 and loses its own index, so it is newer than its post, and later answers
  // are newer still: the three under place 2 are 76, 75 and 74 back. `Math.max` keeps a late entry
  // out of the future: index 19 under place 0 would give -15 and becomes 1. Likes asked of `crowd`
  // run from 0 to 12 for posts (0, 5, 10, 2 and so on) and from 0 to 3 for comments. A post
  // without a photo spreads nothing, which leaves the default of `post` in place.
  return {
    feedModule: [
      feedModule({ id: 131, module: WALL }),
      feedModule({ id: 132, module: MODERATED_WALL, moderated: true, comments_moderated: true }),
    ],
    post: [
      ...wall.map(([author, text, photo], index) =>
        post({
          id: first - index,
          module: WALL,
          author,
          text,
          ...(photo && { photo: `/img/${photo}.png` }),
          created: ago(6 + index * 37),
          likes: crowd((index * 5) % 13, author),
        }),
      ),
      ...moderatedPosts(times),
    ],
    comment: [
      ...answers.map(([place, author, text], index) =>
        comment({
          id: index + 1,
          module: WALL,
          feed_post: first - place,
          author,
          text,
          created: ago(Math.max(1, 4 + place * 37 - index)),
          likes: crowd(index % 4, author),
        }),
      ),
      ...moderatedComments(times),
    ],
  };
}

/**
 * The ids from 201 up stay clear of the open wall's 56 to 100.
 */
function moderatedPosts({ ago }: Times): PostRecord[] {
  // A higher id is a newer post: 201 is 225 back and 206 is 100. Id 210 would reach zero and later
  // ones the future, so a longer list needs a larger number here.
  const moderated = (id: number, author: number, text: string, given: Partial<PostRecord> = {}) =>
    post({ id, module: MODERATED_WALL, author, text, created: ago((210 - id) * 25), ...given });
  // Oldest first, the other way round from `wall`. Two posts are pending, one by Ann and one by
  // somebody else, and the last is not visible at all.
  return [
    moderated(201, 21, 'This wall is for ideas for next year. We read each one before it appears.'),
    moderated(202, 62, 'A children’s council that votes on one talk.', { likes: crowd(9, 62) }),
    moderated(203, 41, 'Chairs with arms, please.', { likes: crowd(17, 41) }),
    moderated(204, ANN, 'A test street outdoors, for a whole summer.', { moderation: 'pending' }),
    moderated(205, 54, 'A taxi rank that is not three streets away.', { moderation: 'pending' }),
    moderated(206, 98, 'Buy cheap badges at my brother’s shop!', { is_visible: false }),
  ];
}

function moderatedComments({ ago }: Times): CommentRecord[] {
  // Comment 301 is 72 back and 303 is 56, well after posts 202 (200 back) and 203 (175 back),
  // which they answer. Id 310 would reach zero.
  const moderated = (id: number, feed_post: number, author: number, text: string) =>
    comment({ id, module: MODERATED_WALL, feed_post, author, text, created: ago((310 - id) * 8) });
  // This helper takes no further fields, so the pending state is spread over the finished record.
  return [
    moderated(301, 202, 82, 'Tallow Lane Primary is in.'),
    { ...moderated(302, 202, ANN, 'Can I be on it? I am 38.'), moderation: 'pending' },
    { ...moderated(303, 203, 103, 'And clocks that go.'), moderation: 'pending' },
  ];
}
