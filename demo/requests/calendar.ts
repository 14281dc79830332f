import type { SessionRecord } from '@app/features/agenda/sessions/sessions.models';
import type { LiveEvent } from '../live-event';
import { Answer } from '../rules';

/** The sessions as a file for calendar programs. */
export function calendar(event: LiveEvent, sessions: SessionRecord[]): Answer {
  const lines = [
    'BEGIN:VCALENDAR',
    'VERSION:2.0',
    'PRODID:-//Demo event//EN',
    ...sessions.flatMap((session) => [
      'BEGIN:VEVENT',
      `UID:${session.id}@${event.app.url_name}`,
      `DTSTAMP:${stamp(new Date().toISOString())}`,
      `DTSTART:${stamp(session.start)}`,
      `DTEND:${stamp(session.end)}`,
      `SUMMARY:${escaped(session.title)}`,
      `DESCRIPTION:${escaped(session.description.replace(/<[^>]*>/g, ''))}`,
      'END:VEVENT',
    ]),
    'END:VCALENDAR',
  ];
  return new Answer(lines.map(folded).join('\r\n') + '\r\n', {
    'content-type': 'text/calendar; charset=utf-8',
    'content-disposition': `attachment; filename="${event.app.url_name}.ics"`,
  });
}

/** "2027-05-05T09:00:00.000Z" becomes "20270505T090000Z". */
const stamp = (time: string) => time.replace(/\.\d+|[-:]/g, '');

const escaped = (text: string) => text.replace(/[\\;,]/g, '\\$&').replace(/\s+/g, ' ');

/** No line may be longer than 75 bytes. Most letters take one or two. */
const folded = (line: string) => (line.match(/.{1,36}/gsu) ?? []).join('\r\n ');
