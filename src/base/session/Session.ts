import { runInAction } from "mobx";
import type { AccountSections } from "../../../wire/account";
import type { LoginData } from "../../../wire/login";
import type { Sure } from "../../toolkit/Sure";
import { clock } from "../clock";
import { eventCenter } from "../events";
import { Config, type Key, plainNames, setting } from "../phone/Config";
import { fromJson, toBool, toInt, toList, toMap } from "../read";

declare module "../events" {
  interface EventMap {
    "Session.Changed": Key;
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

/** An answer that leaves one of these empty says nothing of it: its user stays logged in. */
const ofLogin = ["uid", "token", "game_login_token", "dtoken"];

const textOf = (value: unknown) => (typeof value === "object" ? JSON.stringify(value) : `${value}`);

let moments = 0;
/** By field: when what it holds was asked for, or written. */
const known = new Map<string, number>();

/** The account that is logged in. Its fields live in the settings, so whoever draws one is drawn anew when it changes. */
export class Session {
  static getString = Config.get;
  static getInt = (key: Key) => Config.getInt(key);
  static getMap = (key: Key): Record<string, unknown> => toMap(fromJson(Config.get(key)));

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

  static setValue(key: Key, value: string): Sure;
  static async setValue(key: Key, value: string) {
    await Session.#store([[key, value]]);
  }

  /**
   * Takes over account data. Of another account before it nothing stays; what is empty `ofLogin` leaves the old one.
   * An answer tells when it was `asked` for: what was written since is newer.
   */
  static async setValues(account: unknown, asked = Session.moment) {
    const isNews = ([key, value]: [string, unknown]) =>
      !isForeign(key) && (value || !ofLogin.includes(key)) && (known.get(key) ?? 0) <= asked;
    const fields = Object.entries(toMap(account)).filter(isNews);
    const written = toList(fromJson(Config.get(writtenFields))).map((key) => [`${key}`, undefined] as const);
    const isSame = [0, Session.uid].includes(toInt(toMap(account).uid));
    const others = written.filter(([key]) => !isSame && key !== "dtoken");
    const keys = new Set([...written, ...fields].map(([key]) => key));
    const noted = Config.set(writtenFields, JSON.stringify([...keys]));
    const all = new Map<string, unknown>([...others, ...fields]);
    await Session.#store(
      [...all].map(([key, value]) => [key as Key, value == null ? undefined : textOf(value)]),
      asked,
    );
    await noted;
  }

  /** All fields change together, so that no request mixes two accounts; then each one that changed is told. */
  static async #store(fields: [Key, string | undefined][], asked = Session.moment) {
    for (const [key] of fields) known.set(key, asked);
    const changed = fields.filter(([key, value]) => Config.get(key) !== value);
    await runInAction(() =>
      Promise.all(changed.map(([key, value]) => (value === undefined ? Config.delete(key) : Config.set(key, value)))),
    );
    for (const [key] of changed) eventCenter.emit("Session.Changed", key);
  }

  /** Nothing of the account stays but the device token, which the next login sends. */
  static logout() {
    const written = toList(fromJson(Config.get(writtenFields))) as Key[];
    const own: Key[] = ["uid", "token", "icon", "name", ...written, ...Config.ofLogin, writtenFields];
    runInAction(() => {
      for (const key of new Set(own)) if (key !== "dtoken") Config.delete(key);
    });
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
