/**
 * The phone builds. They differ in nothing but this table: the page reads from the identifier for whom it
 * was built (second part) and which event it opens (third part; "container": the attendee types a code).
 */
export const builds = {
  tarvix: { id: 'app.tarvix.container', name: 'Tarvix Events' },
  bellwyn: { id: 'app.bellwyn.container', name: 'Bellwyn' },
  demo: { id: 'app.tarvix.demo', name: 'Demo Conference' },
};

export type Build = keyof typeof builds;
