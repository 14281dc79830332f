import { native } from '@app/data/device/native';
import { parseAddress, wholeAddress } from '@app/data/requests/addresses';

/** A field may be called "submit". */
const SUBMIT = '<script>HTMLFormElement.prototype.submit.call(document.forms[0])</script>';

/**
 * A phone build has one window, where the answer to a form would take the place of the app: the phone's browser sends the
 * form instead. Tells whether it does: files can be sent from here only.
 */
export function sendInBrowser(form: HTMLFormElement, submitter: HTMLElement | null): boolean {
  const browser = native().cordova?.InAppBrowser;
  const receiver = parseAddress(wholeAddress(form.getAttribute('action')!));
  if (!browser || !receiver) return false;
  const fields = new FormData(form);
  const { name, value } = (submitter ?? {}) as Partial<HTMLButtonElement>;
  if (name) fields.append(name, value!);
  if ([...fields.values()].some((sent) => sent instanceof File && sent.size > 0)) return false;

  const texts = [...fields].map(([field, sent]) => [field, typeof sent === 'string' ? sent : '']);
  if (form.getAttribute('method')?.toLowerCase() !== 'post') {
    receiver.search = new URLSearchParams(texts).toString();
    browser.open(receiver.href, '_system');
    return true;
  }
  const copy = document.createElement('form');
  copy.action = receiver.href;
  copy.method = 'post';
  copy.enctype = form.getAttribute('enctype') ?? '';
  for (const [field = '', sent = ''] of texts) {
    const input = document.createElement('input');
    input.type = 'hidden';
    input.name = field;
    input.defaultValue = sent;
    copy.append(input);
  }
  // The system's browser takes addresses only. This one is the shell's own, above the app.
  const page = encodeURIComponent(copy.outerHTML + SUBMIT);
  browser.open(`data:text/html;charset=utf-8,${page}`, '_blank');
  return true;
}
