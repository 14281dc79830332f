/** The one place that speaks to the analytics service. */
declare global {
  // What the service's script reads, also what was sent before it arrived.
  var dataLayer: IArguments[] | undefined;
}

interface TrackerOptions {
  /** Names a phone whose web view keeps no cookies. */
  clientId?: string;
  cookieDomain?: 'auto' | 'none';
}

let measurementId: string | undefined;
let isLoaded = false;

/** Until this has an id nothing is loaded or sent. */
export function createTracker(id: string | undefined, options: TrackerOptions = {}): void {
  measurementId = id;
  isLoaded = false;
  if (!id) return;
  const { clientId, cookieDomain } = options;
  send('js', new Date());
  send('config', id, {
    // Screens change without a new page: each one is told by sendPageView().
    send_page_view: false,
    // Else the service reads the address bar, where mailed links and sign-ons carry their tokens.
    page_location: `${location.origin}/`,
    page_referrer: '',
    ...(clientId
      ? { client_storage: 'none', client_id: clientId }
      : { cookie_domain: cookieDomain }),
  });
}

export function sendEvent(category: string, action: string, label?: string): void {
  hit(action, { event_category: category, event_label: label });
}

export function sendPageView(path: string): void {
  if (!measurementId) return;
  send('set', { page_location: location.origin + path });
  hit('page_view', { page_path: path });
}

function hit(name: string, values: object): void {
  if (!measurementId) return;
  load(measurementId);
  send('event', name, values);
}

/** Waits for the first hit: until a screen is there the network belongs to the event. */
function load(id: string): void {
  if (isLoaded) return;
  isLoaded = true;
  const script = document.createElement('script');
  script.async = true;
  script.src = `https://www.googletagmanager.com/gtag/js?id=${encodeURIComponent(id)}`;
  document.head.append(script);
}

// The script tells commands from other entries by their being `arguments`: a list is not understood.
function send(..._command: unknown[]): void {
  // eslint-disable-next-line prefer-rest-params -- see above
  (globalThis.dataLayer ??= []).push(arguments);
}
