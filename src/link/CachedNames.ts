import { makeObservable, observableRef, onBecomeObserved, onBecomeUnobserved, reaction, runInAction } from "mobx";
import { conversationTypes } from "../../wire/im";
import { eventCenter } from "../base/events";
import { Config, setting } from "../base/phone/Config";
import { LocalStorage } from "../base/phone/LocalStorage";
import { oneOf, toInt } from "../base/read";
import { Session } from "../base/session/Session";
import type { SafePromise } from "../toolkit/SafePromise";
import { batchRequests } from "./batchRequests";
import { isNotice } from "./im/MessageContent";
import { loadName } from "./namesApi";
import { UserInfo } from "./UserInfo";

/** The account that the stored names belong to. They include its private remarks about others. */
const namesOwner = setting("names.owner", { of: "phone", secret: false });

type Kind = "private" | "group";

/** The cache entry of a user or group. Its name is loaded when it is first observed. */
class Known {
  info: UserInfo | undefined = undefined;
  kind: Kind = "private";
  isDrawn = false;
  /** Whether the last attempt found no name. */
  isMissing = false;
  /** Ends running lookups when the entry is dropped. */
  lookups = new AbortController();

  constructor(
    readonly uid: number,
    load: (known: Known) => void,
  ) {
    makeObservable(this, { info: observableRef });
    onBecomeObserved(this, "info", () => {
      this.isDrawn = true;
      load(this);
    });
    onBecomeUnobserved(this, "info", () => (this.isDrawn = false));
  }
}

const table = (sql: string, ...values: (string | number)[]) =>
  LocalStorage.query(sql, ...values).catch((error) => {
    console.warn("The names on this device cannot be used", error);
    return [];
  });

/** Reads rows of the names table. A list needs many at the same moment, so these share one query. */
const rowOf = batchRequests(async (uids: number[]) => {
  const rows = await table("select * from quorin_user where uid in (select value from json_each(?))", JSON.stringify(uids));
  return new Map(rows.map((row) => [toInt(row.uid), row]));
});

/** Names and pictures of users and groups, from memory, the device or the service. */
export class CachedNames {
  static readonly instance = new CachedNames();
  readonly #known = new Map<number, Known>();

  constructor() {
    reaction(() => Session.uid, this.#changeOwner, { fireImmediately: true });
    eventCenter.addPermanentListener("im.message.received", ({ message }) => {
      const isGroupNotice = oneOf(conversationTypes, message.conversationType) === "group" && isNotice(message);
      if (isGroupNotice && toInt(message.targetId) > 0) this.remove(toInt(message.targetId));
    });
    eventCenter.addPermanentListener("im.conn.changed", (status) => {
      if (status !== "connected") return;
      for (const known of this.#known.values()) if (known.isDrawn && known.isMissing) this.#load(known);
    });
  }

  /** The name for a view: undefined until it is loaded, and observable. */
  find(uid: number, kind: Kind): UserInfo | undefined {
    return this.#of(uid, kind).info;
  }

  /** Loads a name. Undefined if it cannot be loaded. */
  get = (uid: number, kind: Kind) => this.#load(this.#of(uid, kind));

  set(info: UserInfo): SafePromise;
  async set(info: UserInfo) {
    if (JSON.stringify(info) === JSON.stringify(this.#of(info.uid).info)) return;
    this.#show(info);
    const { uid, name, mark, portraitUri, version, members } = info;
    const row = [uid, name, mark, portraitUri, version, JSON.stringify(members)];
    await table("replace into quorin_user (uid, name, mark, portraitUri, version, members) values (?, ?, ?, ?, ?, ?)", ...row);
  }

  /** Deletes a name. Views that show it load it from the service again. */
  remove(uid: number): SafePromise;
  async remove(uid: number) {
    const deleted = table("delete from quorin_user where uid = ?", uid);
    this.#forget(this.#of(uid));
    await deleted;
  }

  #of(uid: number, kind?: Kind): Known {
    const known = this.#known.get(uid) ?? new Known(uid, this.#load);
    this.#known.set(uid, known);
    if (kind) known.kind = kind;
    return known;
  }

  #show(info: UserInfo) {
    const known = this.#of(info.uid);
    runInAction(() => (known.info = info));
  }

  #forget(known: Known) {
    known.lookups.abort();
    known.lookups = new AbortController();
    runInAction(() => (known.info = undefined));
    if (known.isDrawn) this.#load(known);
  }

  #load: (known: Known) => SafePromise<UserInfo | undefined> = async (known) => {
    if (known.info) return known.info;
    const { uid, kind } = known;
    const { signal } = known.lookups;
    const row = await rowOf(uid);
    if (signal.aborted) return undefined;
    if (row) this.#show(UserInfo.fromJson(row));
    else {
      const info = await loadName(kind, uid).catch(() => undefined);
      if (!signal.aborted && info) this.set(info);
    }
    known.isMissing = !known.info;
    return known.info;
  };

  #changeOwner = (owner: number) => {
    if (Config.getInt(namesOwner) !== owner) {
      LocalStorage.query("delete from quorin_user")
        .then(() => Config.set(namesOwner, `${owner}`))
        .catch((error) => console.warn("The next start empties the names", error));
    }
    for (const known of this.#known.values()) this.#forget(known);
  };
}
