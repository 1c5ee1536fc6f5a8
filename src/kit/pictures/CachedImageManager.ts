import { makeAutoObservable, reaction, runInAction } from "mobx";
import { eventCenter } from "../../base/events";
import { Util } from "../../base/phone/Util";
import type { SafePromise } from "../../toolkit/SafePromise";
import { mayBePicture } from "./mayBePicture";

/** A picture from the network, shared by all that show it. */
class DownloadEntry {
  state: "loading" | "complete" | "error" = "loading";
  users = 0;
  loading = false;
  /** Whether the address holds no picture but, for example, a video. It is not requested again. */
  isOther = false;
  /** The loaded picture. Kept, so that the browser can show it at once in each `img` with this address. */
  image: HTMLImageElement | undefined;

  constructor(readonly url: string) {
    makeAutoObservable(this, { url: false, users: false, loading: false, isOther: false, image: false });
  }
}

/** How many unused pictures are kept, for a list that is scrolled back. */
const spare = 300;

async function decode(url: string) {
  await new Promise((drawn) => setTimeout(drawn)); // after the current draw, so that a list appears before its avatars load
  const image = new Image();
  image.src = url;
  await image.decode();
  return image;
}

/** Loads a picture again that can't be decoded, as the browser may have a broken copy in its cache. */
async function decodeAnew(entry: DownloadEntry) {
  const { url } = entry;
  entry.isOther = !(await mayBePicture(url));
  if (entry.isOther) return undefined;
  const line = new AbortController();
  await fetch(url, { mode: "no-cors", credentials: "include", cache: "reload", signal: line.signal }).catch(() => {});
  return decode(url).catch((error) => {
    line.abort(); // or else the whole file would be downloaded, although it is no picture
    throw error;
  });
}

/**
 * Loads each address once, however many rows show it. The browser's own cache keeps it
 * on the disk. Failed pictures are loaded again when the app or the network comes back.
 */
export class CachedImageManager {
  static readonly instance = new CachedImageManager();
  /** All known pictures by address, the last used at the end. */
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
    // also retries after a reconnect, as browsers don't report that a bad connection has recovered
    eventCenter.addPermanentListener("Websocket.Event.Connect", (status) => status === "Open" && retry());
  }

  /** The state of a picture. It loads once `add` is called. */
  find(url: string): DownloadEntry {
    return this.#entries.get(url) ?? this.#keep(new DownloadEntry(url));
  }

  /** Loads a picture, and keeps it until `remove`. */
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

  /** Loads and decodes a picture before it is shown. */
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
