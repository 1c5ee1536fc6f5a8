import { makeAutoObservable } from "mobx";
import { toObject } from "../../base/read";
import { parseUrl } from "../../toolkit/parseUrl";

/** Receives the place from the map's page. Ignores its other messages, and those of other pages. */
export class LocationPicker {
  loading = true;
  readonly #origin: string;

  constructor(
    readonly url: string,
    readonly close: (place: Record<string, unknown>) => void,
  ) {
    this.#origin = parseUrl(url)?.origin ?? "";
    makeAutoObservable(this, { url: false, close: false }, { autoBind: true });
  }

  /** Sends a first message to the map's page, which only answers a window that has sent one. */
  greet(page: Window | null) {
    this.loading = false;
    if (this.#origin) page?.postMessage("hello", this.#origin);
  }

  handleMessage(page: Window | null, { source, origin, data }: MessageEvent) {
    if (!page || source !== page || origin !== this.#origin) return;
    const place = toObject(data as unknown);
    if (typeof place.location === "string") this.close(place);
  }
}
