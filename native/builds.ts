/**
 * The phone builds. They differ in nothing but this table: the page reads from the identifier for whom it
 * was built (second part) and which event it opens (third part; "container": the attendee types a code).
 * `push` is the setting with the push service's app; a build for one event finds that in the event's record.
 */
export const builds = {
  tarvix: {
    id: 'app.tarvix.container',
    name: 'Tarvix Events',
    push: 'CONTAINER_ONESIGNAL_ID',
  },
  bellwyn: { id: 'app.bellwyn.container', name: 'Bellwyn', push: 'BELLWYN_ONESIGNAL_ID' },
  demo: { id: 'app.tarvix.demo', name: 'Demo Conference', push: undefined },
} as const;

export type Build = keyof typeof builds;
