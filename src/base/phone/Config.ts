import { action, observable } from "mobx";
import { commitTransaction } from "../../device/commitTransaction";
import { getOrCreateRecord } from "../../device/getOrCreateRecord";
import { idbResult } from "../../device/idbResult";
import { openStores } from "../../device/openStores";
import type { SafePromise } from "../../toolkit/SafePromise";
import { toInt } from "../read";
import type { AccountField } from "../session/Session";
import { deviceSlot } from "./platform";

interface Kind {
  /** "account": deleted at logout. "phone": kept; if only one user may find it again, put the `uid` into the name. */
  of: "account" | "phone";
  /** Whether it is encrypted on the disk. */
  secret: boolean;
}

/** Old settings, whose names lack the dot or colon that is required now. Account data must not write them. */
export const legacySettingNames = [
  "browseUids",
  "city_code",
  "createLicenseAgreed",
  "game_wolf_setmode_dialog_show",
  "safe_mobile_dialog_show_",
  "startBrowseTime",
] as const;
type Name = `${string}${"." | ":"}${string}` | `${(typeof legacySettingNames)[number]}${string}` | AccountField;

declare const isDeclared: unique symbol;
export type SettingKey = string & { [isDeclared]: true };
export type ConfigKey = AccountField | SettingKey;

const kinds = new Map<string, Kind>();

/** Declares a setting of this phone, in one line beside the code that owns it. Its value is text. */
export function setting(name: Name, kind: Kind): SettingKey {
  kinds.set(name, kind);
  Config.takeOver(name as ConfigKey);
  return name as string as SettingKey;
}

/** Whether a setting is encrypted. The service marks private account fields with a leading "_". */
const isSecret = (key: ConfigKey) => kinds.get(key)?.secret ?? key.startsWith("_");

/** Precedes a setting's name in an entry that marks it for deletion at logout, even if its code is not loaded then. */
const mark = "ofLogin:";
/** Settings of the login that phones stored before there were marks. Don't add new ones. */
const unmarked =
  /^(browseUids|startBrowseTime|nearby\.sex|friend\.last\w+|Qz\.Room\.Password\.\d+|Im\.Token|private\.room\.log|order\.notvote\.last)$/;

interface Sealed {
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

/** The settings of this device, read from memory and observable. Writes reach the disk in their order, secrets encrypted. */
export class Config {
  static #values = observable.map<string, string>({}, { deep: false });
  static #db: IDBDatabase;
  static #key: CryptoKey;
  static #opened: Promise<boolean> | undefined;
  static #writes: Promise<unknown> = Promise.resolve();
  static #isFull = observable.box(false);
  /** Changes that are not on the disk yet. What a full phone refuses is stored with the next write that fits. */
  static #unsaved = new Map<ConfigKey, string | undefined>();
  /** The names of settings that are stored as plain text. */
  static #plain = new Set<string>();

  static init(): Promise<boolean> {
    Config.#opened ??= Config.#open();
    return Config.#opened;
  }

  static async #open() {
    const db = await openStores(`settings-${deviceSlot}`, "key", "values");
    const fresh = await crypto.subtle.generateKey({ name: "AES-GCM", length: 256 }, false, ["encrypt", "decrypt"]);
    Config.#key = await getOrCreateRecord(db, "key", 0, fresh);
    Config.#db = db;
    const values = db.transaction("values").objectStore("values");
    const [names, stored] = await Promise.all([idbResult(values.getAllKeys()), idbResult(values.getAll())]);
    const texts = await Promise.all(stored.map((value) => (typeof value === "string" ? value : Config.#unseal(value))));
    action(() => {
      for (const [index, name] of names.entries()) {
        const text = texts[index];
        if (text === undefined) continue;
        Config.#values.set(`${name}`, text);
        if (text === stored[index]) Config.#plain.add(`${name}`);
      }
    })();
    for (const name of Config.#plain) Config.takeOver(name as ConfigKey);
    return true;
  }

  static get(key: ConfigKey): string | undefined;
  static get(key: ConfigKey, otherwise: string): string;
  static get(key: ConfigKey, otherwise?: string) {
    return Config.#values.get(key) ?? otherwise;
  }

  static get keys(): ConfigKey[] {
    return [...Config.#values.keys()] as ConfigKey[];
  }

  /** All settings that are deleted at the logout. */
  static get ofLogin(): ConfigKey[] {
    return Config.keys.flatMap((key) =>
      key.startsWith(mark) ? [key, key.slice(mark.length) as ConfigKey] : unmarked.test(key) ? key : [],
    );
  }

  static getInt(key: ConfigKey, otherwise = 0): number {
    const text = Config.#values.get(key);
    return text === undefined ? otherwise : toInt(text);
  }

  /** Whether the phone has no room for some settings. Until there is room, they are lost when the page closes. */
  static get isFull() {
    return Config.#isFull.get();
  }

  /** Changes a setting at once. Resolves later with whether it is stored on the disk. */
  static set(key: ConfigKey, value: string): SafePromise<boolean> {
    return Config.setAll([[key, value]]);
  }

  static delete(key: ConfigKey) {
    Config.setAll([[key, undefined]]);
  }

  /** Stores all changes or none, even if the page is killed meanwhile. Undefined deletes a setting. */
  static setAll(changes: [ConfigKey, string | undefined][]): SafePromise<boolean> {
    const marks = changes
      .filter(([key, value]) => value !== undefined && kinds.get(key)?.of === "account")
      .map(([key]): [ConfigKey, string] => [(mark + key) as ConfigKey, ""])
      .filter(([name]) => !Config.#values.has(name));
    const all = [...marks, ...changes];
    action(() => {
      for (const [key, value] of all) value === undefined ? Config.#values.delete(key) : Config.#values.set(key, value);
    })();
    return Config.#write(async () => {
      for (const [key, value] of all) Config.#unsaved.set(key, value);
      const isRemoval = all.every(([, value]) => value === undefined); // a logout, which must succeed even on a full phone
      const due = [...Config.#unsaved].filter(([, value]) => !isRemoval || value === undefined);
      const seal = async ([key, value]: (typeof due)[number]) =>
        [key, value !== undefined && isSecret(key) ? await Config.#seal(value) : value] as const;
      const sealed = await Promise.all(due.map(seal));
      await Config.#store(sealed).catch((error: Error) => {
        // tries this change alone, with the marks of its settings, because a logout deletes by them
        const names = new Set<string>(all.flatMap(([key]) => [key, mark + key]));
        const own = sealed.filter(([key]) => names.has(key));
        if (error.name !== "QuotaExceededError" || own.length === sealed.length) throw error;
        return Config.#store(own);
      });
      if (!Config.#unsaved.size) action(() => Config.#isFull.set(false))();
    });
  }

  /** Encrypts a setting that an older version stored as plain text. */
  static takeOver(key: ConfigKey) {
    const value = Config.#values.get(key);
    if (value !== undefined && isSecret(key) && Config.#plain.delete(key)) Config.set(key, value);
  }

  static async #store(changes: (readonly [ConfigKey, string | Sealed | undefined])[]) {
    const change = Config.#db.transaction("values", "readwrite");
    const values = change.objectStore("values");
    for (const [key, value] of changes) value === undefined ? values.delete(key) : values.put(value, key);
    await commitTransaction(change);
    for (const [key] of changes) Config.#unsaved.delete(key);
  }

  /** Runs writes one after another, or else a slow encryption could restore what was deleted after it. */
  static #write(work: () => Promise<void>): SafePromise<boolean> {
    const isSafe = Config.#writes.then(work).then(
      () => true,
      (error: Error) => {
        if (error.name === "QuotaExceededError") action(() => Config.#isFull.set(true))();
        else {
          reportError(error);
          Config.#unsaved.clear(); // or else one bad value would stop all later ones
        }
        return false;
      },
    );
    Config.#writes = isSafe;
    return isSafe;
  }

  static async #seal(text: string): Promise<Sealed> {
    const iv = crypto.getRandomValues(new Uint8Array(12));
    return { iv, data: await crypto.subtle.encrypt({ name: "AES-GCM", iv }, Config.#key, new TextEncoder().encode(text)) };
  }

  /** Decrypts a secret. Undefined if it is damaged. */
  static async #unseal(value: Sealed | null) {
    try {
      const { iv, data } = value as Sealed;
      return new TextDecoder().decode(await crypto.subtle.decrypt({ name: "AES-GCM", iv }, Config.#key, data));
    } catch {
      return undefined;
    }
  }
}
