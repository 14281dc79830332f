/** An answer that says no. Thrown by the rules; `body` is what the page reads its message from. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly body: object = {},
  ) {
    super(`Refused with ${status}`);
  }
}

export const notFound = () => new Refusal(404, { detail: 'Not found.' });
export const unauthorized = () =>
  new Refusal(401, { detail: 'Authentication credentials were not provided.' });
export const forbidden = (detail = 'You do not have permission to perform this action.') =>
  new Refusal(403, { detail });
export const badRequest = (detail: string) => new Refusal(400, { detail });
export const conflict = (detail: string) => new Refusal(409, { detail });
