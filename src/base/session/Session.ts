import type { AccountSections } from "../../../wire/account";
import type { LoginData } from "../../../wire/login";
import type { SafePromise } from "../../toolkit/SafePromise";
import { clock } from "../clock";
import { eventCenter } from "../events";
import { Config, type ConfigKey, plainNames, setting } from "../phone/Config";
import { fromJson, toBool, toInt, toList, toObject, toText } from "../read";

declare module "../events" {
  interface EventMap {
    "Session.Changed": ConfigKey;
    /** Who was logged in before (0: nobody), and who is now. */
    "event.login": { origin: number; now: number };
    "event.logout": undefined;
  }
}

/** What the phone knows of the account that is logged in. */
export type AccountField =
  | keyof LoginData | keyof AccountSections | "job" | "is_nuvari" | "game_login_token" | "_setting" | "_point" | "banner.point"; // biome-ignore format: a list to read

type UserRole = "REG" | "NORMAL" | "DISABLED" | "GOD";
const roles: readonly UserRole[] = ["REG", "NORMAL", "DISABLED", "GOD"];

// account data writes these by their names
setting("token", { of: "account", secret: true });
setting("game_login_token", { of: "account", secret: true });
setting("dtoken", { of: "phone", secret: true });
/** The names of all fields that account data has written. */
const writtenFields = setting("session.keys", { of: "account", secret: false });
const browsed = setting("browseUids", { of: "account", secret: false });
const browsedSince = setting("startBrowseTime", { of: "account", secret: false });

/** Keys of other owners, which account data must never write: it can come from a peer's message. */
const isForeign = (key: string) =>
  (/[.:]/.test(key) && key !== "banner.point") || plainNames.some((name) => key.startsWith(name));

/** Fields that an empty value leaves alone, of whatever kind it is: its user stays logged in, and no newcomer. */
const lasting = new Map<string, (value: unknown) => boolean>([
  ["uid", (value) => toInt(value) > 0],
  ["role", (value) => toInt(value, -1) >= 0],
  ...["token", "game_login_token", "dtoken"].map((key) => [key, (value: unknown) => toText(value) !== ""] as const),
]);

const textOf = (value: unknown) => (typeof value === "object" ? JSON.stringify(value) : `${value}`);

let moments = 0;
/** By field: when what it holds was asked for, or written. */
const known = new Map<string, number>();

/** The account that is logged in. Its fields live in the settings, so whoever draws one is drawn anew when it changes. */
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
  /** The device's own token: it proves who was here before, and outlives all logins. */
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
  /** The service says that the profile is not complete. An account of unknown role is an old one. */
  static get isNewcomer() {
    return Session.role === "REG" && Config.getInt("role", -1) >= 0;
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

  /** Later than any before. Taken as a question is sent, it tells `setValues` how old the answer is. */
  static get moment() {
    return ++moments;
  }

  static setValue(key: ConfigKey, value: string): SafePromise;
  static async setValue(key: ConfigKey, value: string) {
    await Session.#store([[key, value]]);
  }

  /**
   * Takes over account data. Of another account before it nothing stays; a `lasting` field that comes empty keeps its value.
   * An answer tells when it was `asked` for: what was written since is newer.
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

  /** Whether account data is of the user who is logged in. Some leaves out whose it is. */
  static isOwn(account: unknown) {
    const uid = toInt(toObject(account).uid);
    return uid <= 0 || uid === Session.uid;
  }

  /** All fields change together, so that no request mixes two accounts; then each one that changed is told. */
  static async #store(fields: [ConfigKey, string | undefined][], asked = Session.moment, beside: [ConfigKey, string][] = []) {
    for (const [key] of fields) known.set(key, asked);
    const changed = fields.filter(([key, value]) => Config.get(key) !== value);
    await Config.setAll([...changed, ...beside]);
    for (const [key] of changed) eventCenter.emit("Session.Changed", key);
  }

  /** Nothing of the account stays but the device token, which the next login sends. */
  static logout() {
    const written = toList(fromJson(Config.get(writtenFields))) as ConfigKey[];
    const own: ConfigKey[] = ["uid", "token", "icon", "name", ...written, ...Config.ofLogin, writtenFields];
    Config.setAll([...new Set(own)].filter((key) => key !== "dtoken").map((key) => [key, undefined]));
    eventCenter.emit("event.logout");
  }

  /** Users that lists have shown within this hour; the home feed sends them. */
  static async browseUids(): Promise<unknown[]> {
    if (clock.isNear(Config.getInt(browsedSince) * 1000, 3_600_000)) return toList(fromJson(Config.get(browsed)));
    await Session.#store([
      [browsedSince, `${clock.unix}`],
      [browsed, "[]"],
    ]);
    return [];
  }

  static async setBrowseUids(uids: number[]) {
    await Session.browseUids(); // begins a new hour where it is time
    const seen = toList(fromJson(Config.get(browsed)));
    await Session.setValue(browsed, JSON.stringify([...seen, ...uids].slice(-100)));
  }
}
