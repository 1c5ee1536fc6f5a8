import type { Serial } from "../../../wire/requestSchema";
import { readVideoInfo, type VideoInfo } from "../../base/media/VideoInfo";
import { toItems } from "../../base/read";
import { ask } from "../../base/requests/ask";
import { PagedList } from "../../kit/lists/PagedList";
import type { SafePromise } from "../../toolkit/SafePromise";

/** Loads a page of the feed. There is always `more`, since new videos may follow an empty page. */
async function getVideos(page: number, signal: AbortSignal) {
  const videos = toItems(await ask(`video/index&page=${page}`, { signal }), readVideoInfo);
  return { rows: videos.filter(({ vid }) => vid), more: true };
}

/** The feed of all users' videos. The grid and the player share one, with all that either has loaded. */
export const createVideoFeed = (life: AbortSignal) => new PagedList<VideoInfo>(life, getVideos, ({ vid }) => vid);

/** Counts one more view of the video. */
export const reportPlayEvent = (vid: Serial): SafePromise<unknown> =>
  ask("video/view/", { query: { vid: vid || "0" } }).catch(() => console.debug("DEBUG: Error when report video play event!"));
