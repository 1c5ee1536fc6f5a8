import { readVideoInfo, type VideoInfo } from "../../base/media/VideoInfo";
import { toItems } from "../../base/read";
import { ask } from "../../base/requests/ask";
import { PagedList } from "../../kit/lists/PagedList";
import type { Sure } from "../../toolkit/Sure";

/** Nobody knows how long the feed is, so there may always be more. */
async function getVideos(page: number, signal: AbortSignal) {
  const videos = toItems(await ask(`video/index&page=${page}`, { signal }), readVideoInfo);
  return { rows: videos.filter(({ vid }) => vid > 0), more: true };
}

/** What people have filmed. Grid and player share one, so what either of them loads is in both. */
export const openFeed = (life: AbortSignal) => new PagedList<VideoInfo>(life, getVideos, ({ vid }) => vid);

/** It counts as one more look at the video. */
export const reportPlayEvent = (vid: number): Sure<unknown> =>
  ask("video/view/", { query: { vid } }).catch(() => console.debug("DEBUG: Error when report video play event!"));
