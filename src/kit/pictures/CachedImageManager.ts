import { makeAutoObservable, reaction, runInAction } from "mobx";
import { eventCenter } from "../../base/events";
import { Util } from "../../base/phone/Util";
import type { SafePromise } from "../../toolkit/SafePromise";
import { mayBePicture } from "./mayBePicture";

/** One picture of the network, for everybody who shows it. */
class DownloadEntry {
  state: "loading" | "complete" | "error" = "loading";
  users = 0;
  loading = false;
  /** Something else lies there, such as a film: somebody had his reasons to call it a picture, and it is asked for no more. */
  isOther = false;
  /** Held, so that the browser keeps the picture ready for each `img` of the same address. */
  image: HTMLImageElement | undefined;

  constructor(readonly url: string) {
    makeAutoObservable(this, { url: false, users: false, loading: false, isOther: false, image: false });
  }
}

/** So many that nobody shows stay at hand, for a list that is scrolled back. */
const spare = 300;

async function decode(url: string) {
  await new Promise((drawn) => setTimeout(drawn)); // whoever asks is drawing: a list stands before its faces load
  const image = new Image();
  image.src = url;
  await image.decode();
  return image;
}

/** What cannot be read may be a broken copy, which the browser would keep. */
async function decodeAnew(entry: DownloadEntry) {
  const { url } = entry;
  entry.isOther = !(await mayBePicture(url));
  if (entry.isOther) return undefined;
  const line = new AbortController();
  await fetch(url, { mode: "no-cors", credentials: "include", cache: "reload", signal: line.signal }).catch(() => {});
  return decode(url).catch((error) => {
    line.abort(); // all of it would come, whatever it is
    throw error;
  });
}

/**
 * Loads each address once, however many rows show it. The browser's own cache keeps it on the disk.
 * What failed is tried again when the app or the network comes back.
 */
export class CachedImageManager {
  static readonly instance = new CachedImageManager();
  /** Those used last stand at the end. */
  readonly #entries = new Map<string, DownloadEntry>();

  constructor() {
    const retry = () => {
      for (const entry of this.#entries.values()) if (entry.users && entry.state === "error") this.#load(entry);
    };
    reaction(
      () => Util.isAppActive,
      (isActive) => isActive && retry(),
    );
    globalThis.addEventListener?.("online", retry);
    eventCenter.addPermanentListener("Websocket.Event.Connect", (status) => status === "Open" && retry()); // of a bad line no browser tells
  }

  /** How far the picture is. It loads once somebody needs it. */
  find(url: string): DownloadEntry {
    return this.#entries.get(url) ?? this.#keep(new DownloadEntry(url));
  }

  /** Somebody needs this picture until `remove`. */
  add(entry: DownloadEntry) {
    this.#keep(entry);
    entry.users++;
    if (entry.state !== "complete") this.#load(entry);
  }

  remove(entry: DownloadEntry) {
    entry.users--;
    if (entry.users) return;
    this.#keep(entry);
    const unused = [...this.#entries.values()].filter(({ users }) => !users);
    for (const { url } of unused.slice(0, -spare)) this.#entries.delete(url);
  }

  /** Fetches and decodes a picture before it is shown. */
  static preCache(url: string) {
    const { instance } = CachedImageManager;
    const entry = instance.find(url);
    instance.add(entry);
    instance.remove(entry);
  }

  #keep(entry: DownloadEntry) {
    this.#entries.delete(entry.url);
    this.#entries.set(entry.url, entry);
    return entry;
  }

  #load(entry: DownloadEntry): SafePromise;
  async #load(entry: DownloadEntry) {
    if (entry.loading || entry.isOther) return;
    entry.loading = true;
    runInAction(() => (entry.state = "loading"));
    if (/^https?:/.test(entry.url)) {
      entry.image = await decode(entry.url)
        .catch(() => decodeAnew(entry))
        .catch(() => undefined);
    }
    entry.loading = false;
    runInAction(() => (entry.state = entry.image ? "complete" : "error"));
  }
}
