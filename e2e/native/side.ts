/** What the app has asked of its phone, for journeys. */
const calls: unknown[][] = [];
globalThis.phone = { calls };

export type Fields = Record<string, unknown>;
export type Methods = Record<string, (argument: never) => unknown>;

/** Maps, lists, texts, numbers and flags pass; what is undefined does not. */
const carried = (value: unknown) => JSON.parse(JSON.stringify(value ?? null));

/** Answers a channel. What passes is what a bridge carries. */
export function side(channel: string, methods: Methods) {
  const own = {
    methods: {} as Methods,
    tell: (_: unknown) => {},
    listen(ear: (event: unknown) => void) {
      own.tell = (event) => ear(carried(event));
    },
  };
  for (const [name, run] of Object.entries(methods))
    own.methods[name] = async (argument: Fields) => {
      const takesMore = Object.values(argument ?? {}).some((value) => value instanceof Blob || typeof value === "function");
      calls.push([channel, name, takesMore ? Object.keys(argument) : carried(argument)]);
      return carried(await run((takesMore ? argument : carried(argument)) as never));
    };
  return own;
}
