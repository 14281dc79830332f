import { eventLayer } from '@app/testing/event-layer';
import './personal-data.component';

const COPY = 'apps/demo/download-personal-data/';
const DELETION = 'apps/demo/forget-me/';

function open(answers: Record<string, unknown>, isSure = true) {
  const said: string[] = [];
  const layer = eventLayer({
    answers,
    fakes: {
      $txDialog: {
        ok: async ({ title, content }) => void said.push(`${title}: ${content}`),
        confirm: () => (isSure ? Promise.resolve() : Promise.reject()),
      },
      $txFailures: { tell: () => void said.push('told') },
      $txPasswordPromptDialog: {
        show: () => (isSure ? Promise.resolve('secret') : Promise.reject()),
      },
    },
    frame: { logout: () => said.push('signed out') },
  });
  const { host } = layer.render('<tx-app><tx-profile-edit-gdpr></tx-profile-edit-gdpr></tx-app>');
  const [request, remove] = host.querySelectorAll('button');
  return { ...layer, said, request: request!, remove: remove! };
}

describe('the personal data', () => {
  it.each([
    [{ [COPY]: {} }, 'You should shortly recieve an email with a breakdown of your data.'],
    [{ [COPY]: 422 }, 'Your password was incorrect.'],
    [
      {},
      'We could not retrieve your data at this time. Please try again later or contact support.',
    ],
  ])('are asked for with the password: %o', async (answers, text) => {
    const { request, bodyOf, said } = open(answers);
    request.click();
    await vi.waitFor(() => expect(said).toEqual([`My Data: ${text}`]));
    expect(bodyOf(COPY)).toEqual({ password: 'secret' });
  });

  it('are deleted for good, which signs the attendee out', async () => {
    const { remove, said, sent } = open({ [DELETION]: {} });
    remove.click();
    await vi.waitFor(() => expect(said).toHaveLength(2));
    expect(said).toEqual([
      'My Data: Your data will be deleted after 24 hours. Thank you.',
      'signed out',
    ]);
    expect(sent).toEqual([`POST ${DELETION}`]);
  });

  it('stay as they are when the attendee thinks again, or the server refuses', async () => {
    const cautious = open({}, false);
    cautious.request.click();
    cautious.remove.click();
    const refused = open({});
    refused.remove.click();
    await vi.waitFor(() => expect(refused.sent).toHaveLength(1));
    await refused.settle();
    expect([cautious.sent, cautious.said, refused.said]).toEqual([[], [], ['told']]);
  });
});
