import { errorParser, errorText, NO_MESSAGE } from './error-parser';

const answer = (data: unknown) => ({ status: 400, data });
const onlyFields = answer({ email: ['Taken'] });

it.each([
  ['a list of texts', ['first', 'second'], 'first'],
  ['an answer that is a text', answer('Closed'), 'Closed'],
  ['an answer with a detail', answer({ detail: 'No', non_field_errors: ['x'] }), 'No'],
  ['an answer with general errors', answer({ non_field_errors: ['a', 'b'] }), 'a'],
  ['an answer with one general error', answer({ non_field_errors: 'alone' }), 'alone'],
  ['an answer with errors of fields only', onlyFields, onlyFields],
  ['a record with a message', new Error('Broken'), 'Broken'],
  ['a number', 42, 42],
  ['an empty object', {}, 'fallback'],
  ['nothing', undefined, 'fallback'],
])('finds the message in %s', (_what, error, message) => {
  expect(errorParser(error, 'fallback')).toBe(message);
});

it.each([
  [onlyFields, 'Not saved', 'Not saved'],
  [onlyFields, undefined, NO_MESSAGE],
  [{ status: -1, data: null }, undefined, NO_MESSAGE],
  [answer('<!doctype html><h1>502</h1>'), undefined, NO_MESSAGE],
  [answer({ detail: 'Full' }), 'Not saved', 'Full'],
])('shows only what a person can read: %j with %j', (error, fallback, text) => {
  expect(errorText(error, fallback)).toBe(text);
});
