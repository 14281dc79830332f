/*
 * Checks the lookup tables of the choice fields: both directions, unknown keys and the number of
 * entries.
 */
import * as Models from './models';

it('answers for members and for texts, and for nothing else', () => {
  // The annotation `'html'` below is a check by the compiler: it fails if members widen to plain
  // strings.
  const { TypeEnum } = Models.Module;
  const text: 'html' = TypeEnum.Html;
  expect([text, TypeEnum['html'], TypeEnum['HTML'], TypeEnum['constructor'], TypeEnum['']]).toEqual(
    ['html', 'Html', undefined, undefined, undefined],
  );
  // Five members give ten keys, one for each name and one for each text.
  expect(Object.keys(Models.AppEmailTemplate.TemplateTypeEnum)).toHaveLength(10);
  // A country's name and text are the same code, so each takes one key instead of two.
  expect(Object.keys(Models.AppBootstrap.CountryEnum)).toHaveLength(249);
  expect(Models.AppBootstrap.CountryEnum['GB']).toBe('GB');
});
