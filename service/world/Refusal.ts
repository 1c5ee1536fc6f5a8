/** Refuses with a text for the user. `beside` stands next to it in the reply: `{ error: "password.require" }`. */
export class Refusal extends Error {
  constructor(
    text: string,
    readonly beside: Record<string, unknown> = {},
  ) {
    super(text);
  }
}
