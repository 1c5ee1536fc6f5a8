import type { Serial } from "../../../wire/requestSchema";
import { readVideoInfo, type VideoInfo } from "../../base/media/VideoInfo";
import { toItems } from "../../base/read";
import { ask } from "../../base/requests/ask";
import { PagedList } from "../../kit/lists/PagedList";
import type { SafePromise } from "../../toolkit/SafePromise";

/** No word tells its last page: it is the empty one, and whoever asks again may find new ones behind it. */
async function getVideos(page: number, signal: AbortSignal) {
  const videos = toItems(await ask(`video/index&page=${page}`, { signal }), readVideoInfo);
  return { rows: videos.filter(({ vid }) => vid), more: true };
}

/** What people have filmed. Grid and player share one, so what either of them loads is in both. */
export const openFeed = (life: AbortSignal) => new PagedList<VideoInfo>(life, getVideos, ({ vid }) => vid);

/** It counts as one more look at the video. */
export const reportPlayEvent = (vid: Serial): SafePromise<unknown> =>
  ask("video/view/", { query: { vid: vid || "0" } }).catch(() => console.debug("DEBUG: Error when report video play event!"));
