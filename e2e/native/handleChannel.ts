import type { ChannelName, NativeMethods } from "../../src/device/channel";

declare global {
  /** All calls to the native side, for journeys to check. Undefined in a browser. */
  var phone: { calls: unknown[][] } | undefined;
}

const calls: unknown[][] = [];
globalThis.phone = { calls };

export type Fields = Record<string, unknown>;

/** Copies a value as a bridge does: maps, lists, texts, numbers and flags pass, `undefined` does not. */
const carried = (value: unknown) => JSON.parse(JSON.stringify(value ?? null));

/** Handles and records the calls of a channel. Arguments and results pass as over a bridge. */
export function handleChannel<Name extends ChannelName>(channel: Name, methods: NativeMethods<Name>) {
  const handlers: Record<string, (argument: Fields) => unknown> = {};
  const own = {
    methods: handlers as NativeMethods<Name>,
    tell: (_: unknown) => {},
    listen(ear: (event: unknown) => void) {
      own.tell = (event) => ear(carried(event));
    },
  };
  for (const [name, run] of Object.entries(methods as Record<string, (argument: never) => unknown>))
    handlers[name] = async (argument) => {
      const takesMore = Object.values(argument ?? {}).some((value) => value instanceof Blob || typeof value === "function");
      calls.push([channel, name, takesMore ? Object.keys(argument) : carried(argument)]);
      return carried(await run((takesMore ? argument : carried(argument)) as never));
    };
  return own;
}
