import { constant } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    errorParser: typeof errorParser;
  }
}

export const NO_MESSAGE =
  'There has been an issue. Please contact our support team or try again later.';

/**
 * Finds the message in any value that a failure comes with: an answer, a list of messages, a record
 * with a message, a text. What holds none is given back as it is.
 */
export function errorParser(error: unknown, fallback?: unknown): unknown {
  if (Array.isArray(error) && typeof error[0] === 'string') return error[0];
  const { data, message } = fields(error);
  if (data) {
    if (typeof data === 'string') return data;
    const { detail, non_field_errors: general } = fields(data);
    return detail || (Array.isArray(general) ? general[0] : general) || error;
  }
  return message || [error, fallback].find(isTextOrNumber) || error;
}

/** What to show for a failure: always a text that a person can read. */
export function errorText(error: unknown, fallback?: unknown): string {
  const message = errorParser(error, fallback);
  if (isTextOrNumber(message) && !isPage(message)) return String(message);
  return typeof fallback === 'string' && fallback ? fallback : NO_MESSAGE;
}

function fields(value: unknown): Record<string, unknown> {
  return typeof value === 'object' && value !== null ? (value as Record<string, unknown>) : {};
}

function isTextOrNumber(value: unknown): value is string | number {
  return (typeof value === 'string' && value !== '') || typeof value === 'number';
}

/** A server that is down answers with a web page, whose source is no message. */
export function isPage(text: unknown): boolean {
  return typeof text === 'string' && /^\s*<(!doctype|html)/i.test(text);
}

constant('errorParser', errorParser);
