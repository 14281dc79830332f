import type {
  MeetingRecord,
  MeetingRevisionRecord,
} from '@app/features/social/meetings/meetings.models';
import { TZDate } from '@date-fns/tz';
import { format } from 'date-fns/format';
import { omit } from 'es-toolkit/object';
import type { LiveEvent } from '../live-event';
import { badRequest, conflict, forbidden } from '../refusal';
import { signedIn, text, type Ask, type Rules, type SignedIn } from '../rules';
import { known } from './general';
import { withId } from './lists';
import { own } from './private';

/** Meetings between attendees. Each proposal of time and place is a revision; one of them counts. */
export const meetingRules: Rules = {
  'GET apps/:app/meetings/occupied-time/': signedIn(({ event, query }) =>
    occupied(event, [query.p ?? []].flat().map(Number), query.date ?? ''),
  ),

  'POST apps/:app/meetings/create/': signedIn(create),
  'POST apps/:app/meetings/revisions/': signedIn((ask) => {
    const meeting = ownMeeting(ask, ask.body.meeting_proposal);
    return ask.event.add('meetingRevision', revision(ask, meeting.id));
  }),
  'PATCH apps/:app/meetings/:id/': signedIn((ask) => {
    const meeting = createdMeeting(ask);
    const fields = known(meeting, omit(ask.body, ['created_by']));
    if ('selected_revision' in fields) ask.event.get('meetingRevision', fields.selected_revision);
    return ask.event.change('meeting', meeting, fields);
  }),
  'POST apps/:app/meetings/:id/accept/': signedIn((ask) => answer(ask, ownMeeting(ask), true)),
  'POST apps/:app/meetings/:id/decline/': signedIn((ask) => {
    const meeting = ownMeeting(ask);
    answer(ask, meeting, false);
    // Nobody meets alone.
    return ask.event.change('meeting', meeting, { cancelled: true });
  }),
  'POST apps/:app/meetings/:id/cancel/': signedIn((ask) =>
    ask.event.change('meeting', createdMeeting(ask), { cancelled: true }),
  ),
};

function ownMeeting(ask: SignedIn<Ask>, id: unknown = ask.params.id): MeetingRecord {
  return own(ask, 'meeting', ask.event.get('meeting', id));
}

/** Only who called the meeting may change it. */
function createdMeeting(ask: SignedIn<Ask>): MeetingRecord {
  const meeting = ownMeeting(ask);
  if (meeting.created_by !== ask.me.id) throw forbidden();
  return meeting;
}

function create(ask: SignedIn<Ask>): MeetingRecord {
  const { event, me, body } = ask;
  const title = text(body, 'title');
  const first = event.insert('meetingRevision', revision(ask, 0));
  const meeting = event.insert('meeting', {
    title,
    created_by: me.id,
    selected_revision: first.id,
    cancelled: false,
    participants: first.participants,
  });
  first.meeting_proposal = meeting.id;
  event.publish('meetingRevision', 'create', first);
  event.publish('meeting', 'create', meeting);
  return meeting;
}

/** A proposal from a request. Who makes it agrees to it. */
function revision(
  { event, me: { id: me }, body }: SignedIn<Ask>,
  meeting_proposal: number,
): Omit<MeetingRevisionRecord, 'id' | 'app'> {
  const invited = Array.isArray(body.participants) ? body.participants.map(Number) : [];
  if (!invited.length) throw badRequest('A meeting needs participants.');
  const participants = invited.includes(me) ? invited : [me, ...invited];
  const start = text(body, 'start');
  const others = standing(event, participants).filter((each) => {
    return each.meeting_proposal !== meeting_proposal;
  });
  if (others.some((each) => Date.parse(each.start) === Date.parse(start))) {
    throw conflict('Somebody else has just taken that time. Please choose another one.');
  }
  return {
    meeting_proposal,
    participants,
    accepted_by: [me],
    start,
    end: text(body, 'end'),
    location: body.location == null ? null : Number(body.location),
    custom_location: String(body.custom_location ?? ''),
    message: String(body.message ?? ''),
    proposed_by: me,
  };
}

function answer(
  { event, me }: SignedIn<Ask>,
  meeting: MeetingRecord,
  accepted: boolean,
): MeetingRevisionRecord {
  const selected = event.get('meetingRevision', meeting.selected_revision);
  const accepted_by = withId(selected.accepted_by, me.id, accepted);
  return event.change('meetingRevision', selected, { accepted_by });
}

/** The times and places that count by now of the meetings of these people. */
function standing(event: LiveEvent, people: number[]): MeetingRevisionRecord[] {
  return event
    .all('meeting')
    .filter(({ cancelled, participants }) => {
      return !cancelled && participants.some((person) => people.includes(person));
    })
    .flatMap(({ selected_revision }) => event.find('meetingRevision', selected_revision) ?? []);
}

/** When any of these people meets somebody on that day. */
function occupied(event: LiveEvent, people: number[], date: string): object[] {
  const zone = event.app.timezone || 'UTC';
  return standing(event, people)
    .filter(({ start }) => format(new TZDate(start, zone), 'yyyy-MM-dd') === date)
    .map(({ start, end }) => ({ start, end }));
}
