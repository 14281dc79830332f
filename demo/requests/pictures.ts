import { badRequest } from '../refusal';
import { signedIn, text, type Rules } from '../rules';

/** Uploading takes two steps: a form for the store, then the picture's record. */
export const pictureRules: Rules = {
  'POST apps/:app/get-upload-url/': signedIn(({ body, home }) => ({
    url: `${home}store/`,
    fields: { key: `temp/${text(body, 'filename')}`, policy: 'demo' },
  })),
  'POST apps/:app/images/from-temp-url/': signedIn(({ world, event, body, home }) => {
    const [, path] = text(body, 'url').split('/store/');
    if (!path) throw badRequest('This picture is not in the store.');
    const url = `${home}store/${world.uploads.keep(path)}`;
    return { app_image: event.add('image', { image: url, url, image_url: url }) };
  }),
};
