/** A page outside the event: what iframes, links and the sign-on lead to. */
function page(title: string, body: string): string {
  // Title and body go in as they stand, so callers pass finished HTML and encode foreign values
  // themselves. The `svg` rule fills the whole window, which suits the map; a small drawing in
  // another page would cover its text.
  return `<!doctype html>
<html lang="en">
  <meta charset="utf-8">
  <meta name="viewport" content="width=device-width, initial-scale=1">
  <title>${title}</title>
  <style>
    :root { color-scheme: light dark; font: 1.1rem/1.6 system-ui, sans-serif; }
    body { max-width: 36rem; margin: 0 auto; padding: 2rem 1rem; }
    a.button { display: block; margin: 1rem 0; padding: .8rem 1rem; border-radius: .5rem;
      background: #1b5e20; color: #fff; text-align: center; text-decoration: none; }
    svg { position: fixed; inset: 0; width: 100%; height: 100%; }
  </style>
  ${body}
</html>`;
}

/**
 * Built once when the module loads, as nothing in it depends on the request.
 */
export const helloPage = page(
  'Hello',
  `<h1>Hello from the town hall</h1>
  <p>This page belongs to the town, not to the event. It stands here for any other web site.</p>`,
);

/** Some streets around a river. */
export const mapPage = page(
  'Map',
  `<svg viewBox="0 0 400 300" preserveAspectRatio="xMidYMid slice" role="img" aria-label="Map">
    <path fill="#e8efe0" d="M0 0h400v300H0z"/>
    <g fill="#cfe3bf"><path d="M20 20h90v60H20zM280 190h90v80h-90z"/></g>
    <path fill="none" stroke="#9cc9e3" stroke-width="26" d="M-20 210C90 150 150 280 240 170S380 90 420 40"/>
    <g fill="none" stroke="#fff" stroke-width="9">
      <path d="M0 110h400M140 0v300M0 270l400-60M300 0l-40 300"/>
    </g>
    <path fill="#b00020" d="M200 150c-22-32-22-58 0-58s22 26 0 58z"/><circle cx="200" cy="112" r="7" fill="#fff"/>
  </svg>`,
);

/** Leads back to the event in both ways, each with a token that works once. */
export function signOnPage(event: string, browserToken: string, shellToken: string): string {
  // The event name comes from the query of the address. Encoding keeps it a single path segment
  // and inside the quoted attribute: "a/b" becomes "a%2Fb", and a double quote becomes "%22". The
  // tokens are not encoded here, so they must already be fit for an address.
  const app = encodeURIComponent(event);
  return page(
    'Acme ID',
    `<h1>Acme ID</h1>
    <p>You are Ann Lee. Where do you come from?</p>
    <a class="button" href="/${app}?sso_token=${browserToken}">Back to the browser</a>
    <a class="button" href="/sso-complete?token=${shellToken}">Back to the phone app</a>`,
  );
}
