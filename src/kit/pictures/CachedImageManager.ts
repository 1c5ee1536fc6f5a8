import { makeAutoObservable, reaction, runInAction } from "mobx";
import { Util } from "../../base/System";

/** One picture of the network, for everybody who shows it. */
export class DownloadEntry {
  state: "loading" | "complete" | "error" = "loading";
  users = 0;
  loading = false;
  /** Held, so that the browser keeps the picture ready for each `img` of the same address. */
  image: HTMLImageElement | undefined;

  constructor(readonly url: string) {
    makeAutoObservable(this, { url: false, users: false, loading: false, image: false });
  }
}

const tries = 3;
/** So many that nobody shows stay at hand, for a list that is scrolled back. */
const spare = 300;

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
    reaction(() => Util.isAppActive, retry);
    globalThis.addEventListener?.("online", retry);
  }

  /** How far the picture is. It loads once somebody needs it. */
  find(url: string): DownloadEntry {
    const entry = this.#entries.get(url) ?? new DownloadEntry(url);
    this.#entries.set(url, entry);
    return entry;
  }

  /** Somebody needs this picture until `remove`. */
  add(url: string): DownloadEntry {
    const entry = this.find(url);
    entry.users++;
    if (entry.state !== "complete") this.#load(entry);
    return entry;
  }

  remove(entry: DownloadEntry) {
    entry.users--;
    if (entry.users) return;
    this.#entries.delete(entry.url);
    this.#entries.set(entry.url, entry);
    const unused = [...this.#entries.values()].filter(({ users }) => !users);
    for (const { url } of unused.slice(0, -spare)) this.#entries.delete(url);
  }

  /** Fetches and decodes a picture before it is shown. */
  static preCache(url: string) {
    const { instance } = CachedImageManager;
    instance.remove(instance.add(url));
  }

  async #load(entry: DownloadEntry) {
    if (entry.loading) return;
    entry.loading = true;
    runInAction(() => (entry.state = "loading"));
    for (let left = /^https?:\/\//.test(entry.url) ? tries : 0; left && !entry.image; left--) {
      const image = new Image();
      image.src = entry.url;
      entry.image = await image.decode().then(
        () => image,
        () => undefined,
      );
    }
    entry.loading = false;
    runInAction(() => (entry.state = entry.image ? "complete" : "error"));
  }
}
