import type { AccountSections } from "../../../wire/account";
import type { LoginData } from "../../../wire/login";
import type { SafePromise } from "../../toolkit/SafePromise";
import { clock } from "../clock";
import { eventCenter } from "../events";
import { Config, type ConfigKey, legacySettingNames, setting } from "../phone/Config";
import { fromJson, toBool, toInt, toList, toObject, toText } from "../read";

declare module "../events" {
  interface EventMap {
    "Session.Changed": ConfigKey;
    /** Another account has logged in. `origin`: the one before; 0 for a guest. */
    "event.login": { origin: number; now: number };
    "event.logout": undefined;
  }
}

/** The fields of the logged-in account that the phone stores. */
export type AccountField =
  | keyof LoginData | keyof AccountSections | "job" | "is_nuvari" | "game_login_token" | "_setting" | "_point" | "banner.point"; // biome-ignore format: a list to read

type UserRole = "REG" | "NORMAL" | "DISABLED" | "GOD";
const roles: readonly UserRole[] = ["REG", "NORMAL", "DISABLED", "GOD"];

// declared without constants, as account data writes these settings by their names
setting("token", { of: "account", secret: true });
setting("game_login_token", { of: "account", secret: true });
setting("dtoken", { of: "phone", secret: true });
/** The names of all fields that account data has written. */
const writtenFields = setting("session.keys", { of: "account", secret: false });
const browsed = setting("browseUids", { of: "account", secret: false });
const browsedSince = setting("startBrowseTime", { of: "account", secret: false });

/** Whether a key belongs to another owner. Account data must not write it, as another user may have sent the data. */
const isForeign = (key: string) =>
  (/[.:]/.test(key) && key !== "banner.point") || legacySettingNames.some((name) => key.startsWith(name));

/** Fields that keep their value if an invalid one arrives, or else the user would be logged out or become a newcomer. */
const lasting = new Map<string, (value: unknown) => boolean>([
  ["uid", (value) => toInt(value) > 0],
  ["role", (value) => toInt(value, -1) >= 0],
  ...["token", "game_login_token", "dtoken"].map((key) => [key, (value: unknown) => toText(value) !== ""] as const),
]);

const textOf = (value: unknown) => (typeof value === "object" ? JSON.stringify(value) : `${value}`);

let moments = 0;
/** By field: when its value was requested or written. */
const known = new Map<string, number>();

/** The logged-in account. Its fields are observable settings. */
export class Session {
  static getString = Config.get;
  static getInt = (key: ConfigKey) => Config.getInt(key);
  static getMap = (key: ConfigKey): Record<string, unknown> => toObject(fromJson(Config.get(key)));

  static get uid() {
    return Config.getInt("uid");
  }
  static get token() {
    return Config.get("token");
  }
  /** The device's own token. It proves who has used this device, and is kept at the logout. */
  static get dtoken() {
    return Config.get("dtoken", "");
  }
  static get name() {
    return Config.get("name");
  }
  static get icon() {
    return Config.get("icon");
  }
  static get sign() {
    return Config.get("sign");
  }
  static get sex() {
    return Config.getInt("sex");
  }
  static get title() {
    return Config.getInt("title");
  }
  static get vip() {
    return Config.getInt("vip");
  }
  static get vipNew() {
    return Config.getInt("vip_new");
  }
  static get version() {
    return Config.getInt("version");
  }
  static get role(): UserRole {
    return roles[Config.getInt("role")] ?? "REG";
  }
  /** Whether the service says that the profile is incomplete. Old accounts have no role, and are complete. */
  static get isNewcomer() {
    return toInt(Config.get("role"), -1) === 0; // earlier versions stored an empty role
  }
  static get isLogined() {
    return Session.uid > 0 && Session.token !== undefined;
  }
  static get isNuvari() {
    return Session.isLogined ? Config.getInt("is_nuvari") : 0;
  }
  static get userType(): "new" | "gold" | "old" | "expire" {
    if (!Session.isLogined) return "new";
    if (Session.role === "GOD" || Session.isNuvari > 0) return "gold";
    const paid = Config.getInt("pay_money");
    if (Session.isNuvari) return "expire";
    return paid === 0 ? "new" : paid > 0 ? "old" : "expire";
  }
  static get service_forbidden() {
    return toInt(Session.getMap("_orderservice").service_forbidden);
  }
  static get service_pause() {
    return toBool(Session.getMap("_orderservice").service_pause);
  }

  /** A number that grows with each read. Read it before a request, so that `setValues` knows which fields are newer. */
  static get moment() {
    return ++moments;
  }

  static setValue(key: ConfigKey, value: string): SafePromise;
  static async setValue(key: ConfigKey, value: string) {
    await Session.#store([[key, value]]);
  }

  /**
   * Stores account data, and deletes the fields of another account before it. Fields that were written after `asked`, the
   * `moment` of the request, stay as they are.
   */
  static async setValues(account: unknown, asked = Session.moment) {
    const isNews = ([key, value]: [string, unknown]) =>
      !isForeign(key) && (lasting.get(key)?.(value) ?? true) && (known.get(key) ?? 0) <= asked;
    const fields = Object.entries(toObject(account)).filter(isNews);
    const written = toList(fromJson(Config.get(writtenFields))).map((key) => [`${key}`, undefined] as const);
    const others = written.filter(([key]) => !Session.isOwn(account) && key !== "dtoken");
    const keys = new Set([...written, ...fields].map(([key]) => key));
    const all = new Map<string, unknown>([...others, ...fields]);
    await Session.#store(
      [...all].map(([key, value]) => [key as ConfigKey, value == null ? undefined : textOf(value)]),
      asked,
      [[writtenFields, JSON.stringify([...keys])]],
    );
  }

  /** Whether account data belongs to the logged-in user. Data without a uid counts as his own. */
  static isOwn(account: unknown) {
    const uid = toInt(toObject(account).uid);
    return uid <= 0 || uid === Session.uid;
  }

  /** Changes all fields together, so that no request mixes two accounts. Then emits an event for each. */
  static async #store(fields: [ConfigKey, string | undefined][], asked = Session.moment, beside: [ConfigKey, string][] = []) {
    for (const [key] of fields) known.set(key, asked);
    const changed = fields.filter(([key, value]) => Config.get(key) !== value);
    await Config.setAll([...changed, ...beside]);
    for (const [key] of changed) eventCenter.emit("Session.Changed", key);
  }

  /** Deletes everything of the account but the device token, which the next login sends. */
  static logout() {
    const written = toList(fromJson(Config.get(writtenFields))) as ConfigKey[];
    const own: ConfigKey[] = ["uid", "token", "icon", "name", ...written, ...Config.ofLogin, writtenFields];
    Config.setAll([...new Set(own)].filter((key) => key !== "dtoken").map((key) => [key, undefined]));
    eventCenter.emit("event.logout");
  }

  /** The users that lists have shown within the last hour. Sent with the request for the home feed. */
  static async browseUids(): Promise<unknown[]> {
    if (clock.isNear(Config.getInt(browsedSince) * 1000, 3_600_000)) return toList(fromJson(Config.get(browsed)));
    await Session.#store([
      [browsedSince, `${clock.unix}`],
      [browsed, "[]"],
    ]);
    return [];
  }

  static async setBrowseUids(uids: number[]) {
    await Session.browseUids(); // starts a new hour if the last one is over
    const seen = toList(fromJson(Config.get(browsed)));
    await Session.setValue(browsed, JSON.stringify([...seen, ...uids].slice(-100)));
  }
}
