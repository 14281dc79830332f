import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest';
import type { Fields } from '../live-event';
import { demoClient, type Heard } from '../testing/client';

const ANN = 5;
const BEN = 9;

let demo: Awaited<ReturnType<typeof demoClient>>;
let ann: string;
let ben: string;
let news: () => Promise<Heard[]>;
beforeAll(async () => {
  demo = await demoClient();
  [ann, ben] = [await demo.signIn('ann'), await demo.signIn('ben')];
  news = await demo.listen();
});
beforeEach(async () => {
  await demo.call('POST /_dev/reset/');
  await news();
});
afterAll(() => demo.close());

/** Requests below the event "demo". */
const call = (request: string, body?: unknown, by?: string) =>
  demo.call(request.replace(' ', ' apps/demo/'), body, by);
const heard = async () => (await news()).map(({ name }) => name);

it('saves the own profile, and tells others only what they may see', async () => {
  const { body: me } = await call('GET edit-profile/', undefined, ann);
  expect(me.personal_agenda).not.toEqual([]);
  const changes = { ...me, job_title: 'Mayor', user: 'ben', challenge_score: 999, read_alerts: [] };
  const { body: saved } = await call('PATCH edit-profile/', changes, ann);
  expect(saved).toEqual({ ...me, job_title: 'Mayor' });
  const [{ name, data }] = await news();
  expect(name).toBe('people.update');
  expect(data).toMatchObject({ job_title: 'Mayor', personal_agenda: [], read_alerts: [] });
});

it('gives places in a session away until it is full', async () => {
  const { body: capacities } = await call('GET sessions/capacity/');
  const { id } = capacities.find((each: Fields) => each.remaining_places === 1);
  const places = async (action: string, by: string) =>
    (await call(`POST sessions/${id}/${action}/`, undefined, by)).body.remaining_places;

  expect(await places('subscribe', ann)).toBe(0);
  expect(await places('subscribe', ann)).toBe(0);
  expect((await call(`POST sessions/${id}/subscribe/`, undefined, ben)).status).toBe(400);
  expect((await call('GET edit-profile/', undefined, ann)).body.personal_agenda).toContain(id);
  expect(await places('unsubscribe', ann)).toBe(1);
  expect(await heard()).toEqual([]);
});

it('lets a download carry its token in the address', async () => {
  const download = (query = '') => call(`GET download-personal-agenda/${query}`);
  expect((await download()).status).toBe(401);
  const { token } = (await demo.call('GET users/get-download-token/', undefined, ann)).body;
  const file = await download(`?token=${token}`);
  expect(file.headers.get('content-type')).toContain('text/calendar');
  expect(file.body).toMatch(/^BEGIN:VCALENDAR\r\n(.{1,75}\r\n)+$/);
  expect((await call(`GET edit-profile/?token=${token}`)).status).toBe(401);
});

it('leaves out documents in languages that the page does not show', async () => {
  const names = async (language: string) => {
    const address = `${demo.url}/api/apps/demo/modules/23/document/documents/?fields=name`;
    const answer = await fetch(address, { headers: { 'accept-language': language } });
    return JSON.stringify(await answer.json());
  };
  expect(await names('de')).toContain('Anreise');
  expect(await names('en-gb')).not.toContain('Anreise');
});

describe('questions', () => {
  const visitor = { anonymous_id: 'a-1' };

  it.each([
    ['a visitor', 12, undefined, 200, { display_name: 'Anonymous', is_visible: true }],
    ['a person', 12, 'ann', 200, { asked_by: ANN, display_name: 'Ann Lee', anonymous_id: null }],
    ['a moderated board', 13, undefined, 200, { is_visible: false }],
    ['a visitor where a login is needed', 14, undefined, 401, {}],
  ])('takes one from %s', async (_who, qanda, by, status, expected) => {
    const question = { qanda, text: 'Why?', is_visible: true, asked_by: 77, ...visitor };
    const answer = await call('POST qanda-questions/', question, by && ann);
    expect(answer).toMatchObject({ status, body: expected });
    expect(await heard()).toEqual(status === 200 ? ['qandaquestion.create'] : []);
  });

  it('counts one vote of each', async () => {
    const { body: question } = await call('GET qanda-questions/2/');
    const { body: first } = await call('POST qanda-questions/2/vote/', visitor);
    expect(await heard()).toEqual(['qandaquestionvote.create', 'qandaquestion.update']);
    expect((await call('POST qanda-questions/2/vote/', visitor)).body).toEqual(first);
    const { body: voted } = await call('GET qanda-questions/2/');
    expect(voted.num_votes).toBe(question.num_votes + 1);
  });
});

it('keeps every answer to a poll, also 0', async () => {
  const answer = (response: unknown, response_type = 'any') =>
    call('POST pollresponses/submit/', { poll: 8, response_type, response }, ben);
  const statuses = [await answer(0), await answer(0), await answer(''), await answer(1, '')];
  expect(statuses.map(({ status }) => status)).toEqual([200, 200, 400, 400]);
  const { body: own } = await call('GET pollresponses/', undefined, ben);
  expect(own.filter(({ poll }: Fields) => poll === 8)).toHaveLength(2);
  expect(await heard()).toEqual(['pollresponse.create', 'pollresponse.create']);
});

describe('challenges', () => {
  const answer = (id: number, code: string) => call(`POST challenges/${id}/code/`, { code }, ben);

  it('gives points for a code, once', async () => {
    expect(await answer(1, '  GRANITE ')).toMatchObject({ status: 200, body: { challenge: 1 } });
    expect((await answer(1, 'granite')).status).toBe(400);
    const { body: own } = await call('GET completed-challenges/', undefined, ben);
    expect(own).toHaveLength(1);
    expect(await heard()).toEqual(['people.update', 'challengemodule.update']);
    expect(JSON.stringify((await call('GET challenges/')).body)).not.toContain('granite');
  });

  it('says which attempt was the last', async () => {
    const tries = [await answer(5, 'a'), await answer(5, 'b'), await answer(5, 'c')];
    expect(tries.map(({ status }) => status)).toEqual([422, 422, 422]);
    expect(tries.map(({ body }) => body)).toEqual([{}, {}, { last_attempt: true }]);
    expect((await answer(5, '42')).status).toBe(403);
  });

  it('tries a code on all of a module', async () => {
    const attempt = (code: string) => call('POST modules/35/challenge/try-code/', { code }, ben);
    expect((await attempt('nothing')).status).toBe(422);
    expect((await attempt('Granite')).body).toMatchObject([{ challenge: 1 }]);
    expect((await attempt('granite')).body).toEqual([]);
    expect((await attempt('worm')).status).toBe(400);
  });
});

it('tells of posts, comments and likes with their authors beside them', async () => {
  const { body: post } = await call('POST feedposts/?module=36', { module: 36, text: 'Hi' }, ann);
  expect(post).toMatchObject({ author: { id: ANN }, likes: [], moderation: 'accepted' });
  const comment = { feed_post: post.id, text: 'Hello', author: 77 };
  const { body: added } = await call('POST feedpostcomments/', comment, ben);
  await call(`POST feedposts/${post.id}/like/`, undefined, ben);
  expect((await call(`DELETE feedposts/${post.id}/`, undefined, ben)).status).toBe(403);
  expect((await call(`DELETE feedposts/${post.id}/`, undefined, ann)).status).toBe(204);

  const messages = await news();
  expect(messages.map(({ name }) => name)).toEqual([
    'feedpost.create',
    'feedpostcomment.create',
    'feedpost.update',
    'feedpost.delete',
  ]);
  const [created, commented, liked] = messages.map(({ data }) => data);
  expect(created).toMatchObject({ author: ANN, author_inlined: { id: ANN }, comments: [] });
  expect(commented).toMatchObject({ id: added.id, author: BEN, author_inline: { id: BEN } });
  expect(liked).toMatchObject({ likes: [BEN], comments: [{ author: { id: BEN } }] });

  const moderated = await call('POST feedposts/', { module: 37, text: 'Hi' }, ann);
  expect(moderated.body.moderation).toBe('pending');
});

it('keeps a chat between two people', async () => {
  const { body: chat } = await call('POST chats/', { peers: [BEN, 18] }, ben);
  expect((await call('POST chats/', { peers: [18, BEN] }, ben)).body).toEqual(chat);
  const send = (text: string, by: string) => call(`POST chats/${chat.id}/messages/`, { text }, by);
  expect((await send('Hi', ben)).body).toMatchObject({ chat: chat.id, sender: BEN });
  expect((await send(' ', ben)).status).toBe(400);
  expect((await send('Hi', ann)).status).toBe(403);
  expect(await heard()).toEqual(['chat.create', 'chatmessage.create', 'chat.update']);

  await call('POST chats/40/mark-read/', undefined, ann);
  const [{ name, data }] = await news();
  expect([name, data.r_last_message]).toMatchObject(['chat.update', { read_by: [BEN, ANN] }]);
});

it('carries a meeting from its proposal to its end', async () => {
  const start = new Date().toISOString();
  const plan = { title: 'Tea', participants: [BEN, ANN], start, end: start, location: 3 };
  const { body: meeting } = await call('POST meetings/create/', plan, ann);
  expect(await heard()).toEqual(['meetingrevision.create', 'meetingproposal.create']);

  const { body: accepted } = await call(`POST meetings/${meeting.id}/accept/`, {}, ben);
  expect(accepted).toMatchObject({ meeting_proposal: meeting.id, accepted_by: [ANN, BEN] });
  const other = { ...plan, meeting_proposal: meeting.id, location: null, custom_location: 'Pier' };
  const { body: revision } = await call('POST meetings/revisions/', other, ben);
  const select = { selected_revision: revision.id };
  expect((await call(`PATCH meetings/${meeting.id}/`, select, ben)).status).toBe(403);
  expect((await call(`PATCH meetings/${meeting.id}/`, select, ann)).body).toMatchObject(select);

  const today = new Date().toLocaleDateString('sv', { timeZone: 'Europe/London' });
  const occupied = async () =>
    (await call(`GET meetings/occupied-time/?p=77&p=${BEN}&date=${today}`, undefined, ann)).body;
  expect(await occupied()).toContainEqual({ start, end: start });
  expect(await call('POST meetings/create/', plan, ben)).toMatchObject({
    status: 409,
    body: { detail: expect.stringContaining('taken') },
  });

  await call(`POST meetings/${meeting.id}/decline/`, {}, ben);
  expect(await heard()).toEqual([
    'meetingrevision.update',
    'meetingrevision.create',
    'meetingproposal.update',
    'meetingrevision.update',
    'meetingproposal.update',
  ]);
  expect(await occupied()).not.toContainEqual({ start, end: start });
  await call(`PATCH meetings/${meeting.id}/`, { cancelled: false }, ann);
  expect((await call(`POST meetings/${meeting.id}/cancel/`, {}, ann)).body.cancelled).toBe(true);
  expect(await occupied()).not.toContainEqual({ start, end: start });
});

it('keeps notes to their writer', async () => {
  const about = { content_type: 'session', object_id: 11, content_object: { id: 11 } };
  const { body: note } = await call('POST users/ann/notes/', about, ann);
  expect(note).toMatchObject({ title: null, object_id: 11, content_object: { agenda: 20 } });
  const { body: saved } = await call(`PATCH users/ann/notes/${note.id}/`, { body: 'Ask' }, ann);
  expect(saved).toEqual({ ...note, body: 'Ask' });

  expect((await call('GET users/ann/notes/')).body).toEqual([]);
  expect((await call('GET users/ann/notes/', undefined, ben)).status).toBe(403);
  expect((await call('DELETE users/ben/notes/', [note.id], ben)).status).toBe(403);
  await call('DELETE users/ann/notes/', [80, note.id], ann);
  expect(await heard()).toEqual(['note.create', 'note.update', 'note.delete', 'note.delete']);
});

it('stores an uploaded picture for good', async () => {
  const { body: form } = await call('POST get-upload-url/', { filename: 'my%20photo.png' }, ann);
  const data = new FormData();
  for (const [name, value] of Object.entries(form.fields)) data.append(name, String(value));
  data.append('file', new File(['picture'], 'my photo.png', { type: 'image/png' }));
  expect((await fetch(form.url, { method: 'POST', body: data })).status).toBe(204);

  const url = `${form.url}temp/my%20photo.png`;
  const { body } = await call('POST images/from-temp-url/', { app: 'demo', url, name: 'x' }, ann);
  for (const address of [url, body.app_image.image_url]) {
    const picture = await fetch(address);
    expect(picture.headers.get('content-type')).toBe('image/png');
    expect(await picture.text()).toBe('picture');
  }
});
