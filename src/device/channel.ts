import { createListeners } from "./createListeners";

/** Thrown when the native side refuses, or is missing on this device. */
export class PlatformException extends Error {
  constructor(
    readonly code: string,
    message?: string,
    readonly details?: unknown,
  ) {
    super(message ?? code);
  }
}

/** Thrown for a function that this phone's app lacks. The user may see its text. */
export class MissingPluginException extends PlatformException {
  constructor(what: string) {
    super("missing", "这台手机上的应用还没有这项功能", what);
  }
}

/** A native method. Takes one argument, mostly an object. */
type Method = (argument: never) => unknown;

interface NativeSide {
  methods?: Record<string, Method>;
  /** For channels that send events: called once, with the function that takes them. `createListeners` has one. */
  listen?(tell: (event: unknown) => void): void;
}

const sides = new Map<string, NativeSide | Promise<NativeSide>>();

/** Registers the native side of a channel in place of an earlier one: a phone app replaces the browser's. */
export function registerNative(channel: string, side: NativeSide | Promise<NativeSide>) {
  sides.set(channel, side);
}

/** Replaces single methods of a channel. The others stay. */
export function replaceMethods(channel: string, methods: Record<string, Method>) {
  const before = Promise.resolve(sides.get(channel));
  registerNative(
    channel,
    before.then((side) => ({ ...side, methods: { ...side?.methods, ...methods } })),
  );
}

let arrive = () => {};
let coming: Promise<void> | undefined;

/** Announces that more native sides will register. Calls of missing ones wait until `sidesAreHere`. */
export const awaitSides = () => void (coming = new Promise((done) => (arrive = done)));
export const sidesAreHere = () => arrive();

async function sideOf(channel: string) {
  if (!sides.has(channel)) await coming;
  const side = await sides.get(channel);
  if (!side) throw new MissingPluginException(channel);
  return side;
}

export class MethodChannel {
  constructor(readonly name: string) {}

  /** Whether this phone's app has the method. */
  has = async (method: string) => !!(await sideOf(this.name)).methods?.[method];

  async invokeMethod(method: string, argument?: unknown): Promise<unknown> {
    const call = (await sideOf(this.name)).methods?.[method];
    if (!call) throw new MissingPluginException(`${this.name}.${method}`);
    return call(argument as never);
  }
}

export class EventChannel {
  readonly #ears = createListeners();
  #heard: NativeSide["listen"];

  constructor(readonly name: string) {}

  /** Adds a listener. All listeners share one at the native side, which may keep only one for a channel. */
  async listen(listener: (event: unknown) => void, life: AbortSignal) {
    const side = await sideOf(this.name);
    if (life.aborted) return;
    this.#ears.listen(listener, life);
    if (side.listen === this.#heard) return;
    this.#heard = side.listen;
    side.listen?.(this.#ears.tell);
  }
}
