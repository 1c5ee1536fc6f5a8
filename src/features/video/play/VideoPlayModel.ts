/*
 * Keeps track of the video that the full-screen player is at, in a given list or in a feed. During
 * a swipe `turn` moves only `seen`. Once the swipe settles, `selectPage` brings `vid` level with
 * it, reports the view and, at the last video, asks the feed for more.
 */
import { makeAutoObservable, when } from "mobx";
import type { Serial } from "../../../../wire/requestSchema";
import { getManager } from "../../../base/managers";
import type { VideoInfo } from "../../../base/media/VideoInfo";
import { toSerial } from "../../../base/read";
import type { Entry } from "../../../toolkit/PageStack";
import type { VideoPlayArgs } from "../register";
import { createVideoFeed, reportPlayEvent } from "../videoApi";

/** Videos over the whole screen, one at a time. */
export class VideoPlayModel {
  /** The video at which the last swipe has ended. */
  vid: Serial = "";
  /** The video that fills most of the screen, also during a swipe. */
  seen: Serial = "";
  readonly #given: readonly VideoInfo[] | undefined;
  readonly #feed;

  constructor(readonly entry: Entry<VideoPlayArgs>) {
    const { videos, feed, index } = entry.args;
    this.#given = videos;
    // A given list wins over a feed, and `#feed` is then unset, so that loading more and reloading
    // do nothing. A feed made here ends with the page, while one passed in keeps its own life.
    this.#feed = videos ? undefined : (feed ?? createVideoFeed(entry.life));
    makeAutoObservable(this, { entry: false }, { autoBind: true });
    const start = () => this.selectPage(`${(this.videos[index] ?? this.videos.at(-1))?.vid}`);
    // A new feed has no rows yet, so the start waits for them. It runs once, and later pages do
    // not move the user. An index outside the list starts at the last video: index 5 of 3 videos
    // gives the third.
    when(() => this.videos.length > 0, start, { signal: entry.life });
  }

  get videos() {
    return this.#given ?? this.#feed?.rows ?? [];
  }
  get index() {
    return this.videos.findIndex(({ vid }) => vid === this.seen);
  }
  get isLoading() {
    return this.#feed?.answer.is === "loading";
  }
  get current() {
    return this.videos.find(({ vid }) => vid === this.vid);
  }

  turn(name: string) {
    this.seen = toSerial(name);
  }

  selectPage(name: string) {
    this.turn(name);
    this.vid = this.seen;
    reportPlayEvent(this.vid);
    if (this.videos.at(-1)?.vid === this.vid) this.#feed?.more();
  }

  tryAgain() {
    this.#feed?.reload();
  }

  openAuthor(uid: number) {
    getManager("main").openImageAndPop(uid);
  }

  close() {
    this.entry.leave();
  }
}
