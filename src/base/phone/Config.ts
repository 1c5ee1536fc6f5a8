import type { IDBPDatabase, IDBPObjectStore } from "idb";
import { action, observable } from "mobx";
import { finish } from "../../device/finish";
import { madeOnce } from "../../device/madeOnce";
import { openStores } from "../../device/openStores";
import { toInt } from "../read";
import { device } from "./platform";

/** Each key is declared beside the code that owns it: `interface Settings { "boot.sid": string }`. Values are text. */
// biome-ignore lint/suspicious/noEmptyInterface: as the type that Biome makes of it, nobody could add to it
export interface Settings {}
export type Key = keyof Settings & string;

declare module "./Config" {
  interface Settings {
    [password: `Qz.Room.Password.${number}`]: string;
  }
}

const secrets = new Set(["token", "dtoken", "game_login_token", "Im.Token"]);
const isSecret = (key: string) => secrets.has(key) || /^(Qz\.Room\.Password\.|juveniles_pwd:)/.test(key);

interface Sealed {
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

/**
 * The settings of this device. Reads are served from memory and observed by whoever draws them;
 * writes are seen at once and reach the disk in the order they were made. Secrets lie there encrypted.
 */
export class Config {
  static #values = observable.map<string, string>({}, { deep: false });
  static #db: IDBPDatabase;
  static #key: CryptoKey;
  static #opened: Promise<boolean> | undefined;
  static #writes: Promise<unknown> = Promise.resolve();
  static #isFull = observable.box(false);

  static init(): Promise<boolean> {
    Config.#opened ??= Config.#open();
    return Config.#opened;
  }

  static async #open() {
    const db = await openStores(`settings-${device}`, "key", "values");
    const fresh = await crypto.subtle.generateKey({ name: "AES-GCM", length: 256 }, false, ["encrypt", "decrypt"]);
    Config.#key = await madeOnce(db, "key", 0, fresh);
    Config.#db = db;
    const values = db.transaction("values").store;
    const [names, stored] = await Promise.all([values.getAllKeys(), values.getAll()]);
    const texts = await Promise.all(stored.map((value) => (typeof value === "string" ? value : Config.#unseal(value))));
    action(() => {
      for (const [index, name] of names.entries()) {
        const text = texts[index];
        if (text !== undefined) Config.#values.set(`${name}`, text);
      }
    })();
    return true;
  }

  static get(key: Key): string | undefined;
  static get(key: Key, otherwise: string): string;
  static get(key: Key, otherwise?: string) {
    return Config.#values.get(key) ?? otherwise;
  }

  static get keys(): Key[] {
    return [...Config.#values.keys()] as Key[];
  }

  static getInt(key: Key, otherwise = 0): number {
    const text = Config.#values.get(key);
    return text === undefined ? otherwise : toInt(text);
  }

  /** The phone took a setting no more: what is set now lasts as long as this page. */
  static get isFull() {
    return Config.#isFull.get();
  }

  /** Reads see the value at once. Tells later whether it is safe on the disk. */
  static set(key: Key, value: string): Promise<boolean> {
    action(() => Config.#values.set(key, value))();
    return Config.#write(async () => {
      const stored = isSecret(key) ? await Config.#seal(value) : value;
      await Config.#change((values) => values.put(stored, key));
    });
  }

  static delete(key: Key) {
    action(() => Config.#values.delete(key))();
    Config.#write(() => Config.#change((values) => values.delete(key)));
  }

  static #change(work: (values: IDBPObjectStore<unknown, ["values"], "values", "readwrite">) => Promise<unknown>) {
    const change = Config.#db.transaction("values", "readwrite");
    return finish(change, work(change.store));
  }

  /** One after the other: a slow encryption must not bring back what was deleted after it. */
  static #write(work: () => Promise<void>): Promise<boolean> {
    const isSafe = Config.#writes.then(work).then(
      () => true,
      (error: Error) => {
        if (error.name === "QuotaExceededError") action(() => Config.#isFull.set(true))();
        else reportError(error);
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

  /** A secret that no longer opens counts as absent. */
  static async #unseal({ iv, data }: Sealed) {
    return crypto.subtle.decrypt({ name: "AES-GCM", iv }, Config.#key, data).then(
      (plain) => new TextDecoder().decode(plain),
      () => undefined,
    );
  }
}
