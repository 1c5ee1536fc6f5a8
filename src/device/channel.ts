import type { Channels } from "./Channels";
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

export type ChannelName = keyof Channels;
/** The native side may return a result or a promise of it. */
type Native<Method> = Method extends (...given: infer Given) => infer Result
  ? (argument: Given[0]) => Result | Promise<Result>
  : never;
export type NativeMethods<Name extends ChannelName> = { [Method in keyof Channels[Name]]?: Native<Channels[Name][Method]> };

interface NativeSide<Name extends ChannelName> {
  methods?: NativeMethods<Name>;
  /** For channels with events: called once, with the function that takes each event. */
  listen?(tell: (event: unknown) => void): void;
}

/** A native side as it is stored, where the types of its methods are lost. */
interface AnySide extends Pick<NativeSide<ChannelName>, "listen"> {
  methods?: Record<string, (argument: unknown) => unknown>;
}

const sides = new Map<string, AnySide | Promise<AnySide>>();

/** All channel names. They are also checked at run time, for native sides that no compiler has checked. */
const known: Record<ChannelName, true> = {
  "agora.message": true,
  "com.zolt.phone.auth": true,
  "pay.webview": true,
  "phone.store": true,
  "rongcloud.message": true,
  agora: true,
  amap_location: true,
  bugly: true,
  default_method_channel: true,
  device_info: true,
  image_picker: true,
  kugou: true,
  local_auth: true,
  local_notifications: true,
  permissions: true,
  qq: true,
  rongcloud: true,
  root_checker: true,
  song_server: true,
  url_launcher: true,
  wechat: true,
};

/** Registers the native side of a channel in place of an earlier one: a phone app replaces the browser's. */
export function registerNative<Name extends ChannelName>(channel: Name, side: NativeSide<Name> | Promise<NativeSide<Name>>) {
  if (!(channel in known)) console.error(`There is no channel "${channel}". The channels are: ${Object.keys(known).join(", ")}`);
  sides.set(channel, side as AnySide);
}

/** Replaces single methods of a channel. The others stay. */
export function replaceMethods<Name extends ChannelName>(channel: Name, methods: NativeMethods<Name>) {
  const before = Promise.resolve(sides.get(channel));
  registerNative(
    channel,
    before.then((side) => ({ ...side, methods: { ...side?.methods, ...methods } })),
  );
}

let arrive = () => {};
let coming: Promise<void> | undefined;

/** Announces that more native sides will register. Calls of missing ones wait until `completeNativeSides`. */
export const expectNativeSides = () => void (coming = new Promise((done) => (arrive = done)));
export const completeNativeSides = () => arrive();

async function sideOf(channel: string) {
  if (!sides.has(channel)) await coming;
  const side = await sides.get(channel);
  if (!side) throw new MissingPluginException(channel);
  return side;
}

export type MethodName<Name extends ChannelName> = keyof Channels[Name] & string;
type MethodOf<Name extends ChannelName, Method extends MethodName<Name>> = Extract<
  Channels[Name][Method],
  (...given: never) => unknown
>;
/** The arguments of `invokeMethod`: the name of a method, and its own argument. */
export type ChannelCall<Name extends ChannelName, Method extends MethodName<Name>> = [
  method: Method,
  ...argument: Parameters<MethodOf<Name, Method>>,
];
export type ChannelResult<Name extends ChannelName, Method extends MethodName<Name>> = Promise<
  ReturnType<MethodOf<Name, Method>>
>;

export class MethodChannel<Name extends ChannelName> {
  constructor(readonly name: Name) {}

  /** Whether this phone's app has the method. */
  has = async (method: MethodName<Name>) => !!(await sideOf(this.name)).methods?.[method];

  async invokeMethod<Method extends MethodName<Name>>(
    ...[method, argument]: ChannelCall<Name, Method>
  ): ChannelResult<Name, Method> {
    const call = (await sideOf(this.name)).methods?.[method];
    if (!call) throw new MissingPluginException(`${this.name}.${method}`);
    return call(argument) as ChannelResult<Name, Method>;
  }
}

export class EventChannel {
  readonly #ears = createListeners();
  #heard: AnySide["listen"];

  constructor(readonly name: ChannelName) {}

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
