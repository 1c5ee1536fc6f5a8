/**
 * An error whose text is shown to the user. The fields of `beside` are added to the response: `{ error: "password.require" }`.
 */
export class Refusal extends Error {
  constructor(
    text: string,
    readonly beside: Record<string, unknown> = {},
  ) {
    super(text);
  }
}
