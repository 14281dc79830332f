/** Rich text as somebody would type it: organisers write with markup what attendees edit without. */
export function toPlainText(html: string): string {
  if (!/<\w|&\w+;|&#/.test(html)) return html;
  const { body } = new DOMParser().parseFromString(html.replace(/\s+/g, ' '), 'text/html');
  for (const line of body.querySelectorAll('br, p, div, li, h1, h2, h3, h4')) line.after('\n');
  return (body.textContent ?? '').replace(/ *\n */g, '\n').trim();
}

/** What was typed, safe and with its lines where rich text is shown. */
export function toRichText(text: string): string {
  const signs: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '\n': '<br>' };
  return text.replace(/[&<>\n]/g, (sign) => signs[sign]!);
}
