import { createListeners } from "./createListeners";

/** The native side refused, or is missing on this device. */
export class PlatformException extends Error {
  constructor(
    readonly code: string,
    message?: string,
    readonly details?: unknown,
  ) {
    super(message ?? code);
  }
}

/** Its text is for whoever tapped something that this phone's app has not learnt. */
export class MissingPluginException extends PlatformException {
  constructor(what: string) {
    super("missing", "这台手机上的应用还没有这项功能", what);
  }
}

/** Takes one argument, mostly a map. */
type Method = (argument: never) => unknown;

interface NativeSide {
  methods?: Record<string, Method>;
  /** For channels that speak by themselves: called once, with the ear of all who listen. An `createListeners` has one. */
  listen?(tell: (event: unknown) => void): void;
}

const sides = new Map<string, NativeSide | Promise<NativeSide>>();

/** The last one to register a channel answers it: a phone app puts its own native side in place of the browser's. */
export function registerNative(channel: string, side: NativeSide | Promise<NativeSide>) {
  sides.set(channel, side);
}

/** Puts single methods in place of those that answer a channel now. The others stay. */
export function replaceMethods(channel: string, methods: Record<string, Method>) {
  const before = Promise.resolve(sides.get(channel));
  registerNative(
    channel,
    before.then((side) => ({ ...side, methods: { ...side?.methods, ...methods } })),
  );
}

let arrive = () => {};
let coming: Promise<void> | undefined;

/** More sides are on their way: whoever calls one of them sooner waits until `sidesAreHere`. */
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

  /** Whether this phone has learnt it. */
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

  /** A phone's native side may keep one listener for a channel, so all who listen here share it. */
  async listen(listener: (event: unknown) => void, life: AbortSignal) {
    const side = await sideOf(this.name);
    if (life.aborted) return;
    this.#ears.listen(listener, life);
    if (side.listen === this.#heard) return;
    this.#heard = side.listen;
    side.listen?.(this.#ears.tell);
  }
}
