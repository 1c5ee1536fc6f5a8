import type { Account } from "../../world/accounts";
import { now } from "../../world/clock";
import { drawnLifePhoto } from "../../world/drawnLifePhoto";
import { dropFile } from "../../world/files";
import { nextId, persistentMap } from "../../world/kept";
import { seededRandom } from "../../world/seededRandom";

/** A video that a user has uploaded. */
export interface VideoRecord {
  vid: number;
  uid: number;
  /** Paths in the storage. */
  path: string;
  cover: string;
  width: number;
  height: number;
  at: number;
  views: number;
  digest?: string;
}

const videos = persistentMap<number, VideoRecord>("videos");

/** How long a new video is in review before others see it, in milliseconds. */
const review = 30_000;
const isChecked = ({ at }: VideoRecord) => now() - at > review;

/** The clips in `pictures/clips`: for each one the simulated person in it, and its height in pixels. */
const clips: [uid: number, height: number][] = [
  [110000007, 640],
  [110015845, 560],
  [110023764, 680],
  [110031683, 600],
  [110039602, 640],
  [110142549, 520],
  [110388038, 480],
  [110079197, 480],
  [110530580, 680],
  [110277172, 600],
  [110007926, 580],
  [110055440, 640],
  [110087116, 520],
  [110095035, 620],
  [110102954, 560],
  [110118792, 660],
  [110134630, 600],
  [110190063, 500],
  [110182144, 640],
  [110047521, 520],
];

/** The path and size of a clip. */
export const bundledVideo = (at: number) => ({
  path: `clip/${at}.webm`,
  cover: `clip/${at}.webp`,
  width: 480,
  height: clips[at]?.[1] ?? 0,
});

for (const [index, [uid]] of clips.entries()) {
  const { int, next: luck } = seededRandom(`video ${uid}`);
  const views = Math.round(10 ** (2 + 3 * luck()));
  videos.add(index + 1, { vid: index + 1, uid, ...bundledVideo(index), at: Date.parse("2025-05-01") - int(0, 9e8), views });
}

/** The videos that a user may see: all reviewed ones, and his own. Newest first. */
export const videosFor = (me: Account | undefined) =>
  [...videos.values()].filter((video) => video.uid === me?.uid || isChecked(video)).sort((a, b) => b.at - a.at);

export const videosOf = (uid: number, me: Account | undefined) => videosFor(me).filter((video) => video.uid === uid);

export function addVideo(who: Account, film: Pick<VideoRecord, "path" | "width" | "height"> & Partial<VideoRecord>): VideoRecord {
  const vid = nextId("video", 10_000);
  // a video without a cover shows a drawn picture of its owner
  return videos.add(vid, { vid, uid: who.uid, cover: drawnLifePhoto(who, 0), at: now(), views: 0, ...film });
}

/** Whether the user has already uploaded this file. */
export const hasUploadedVideo = ({ uid }: Account, digest: string) =>
  [...videos.values()].some((video) => video.uid === uid && video.digest === digest);
export const isKnownVideo = (path: string) => [...videos.values()].some((video) => video.path === path);
export const findVideo = (vid: number) => videos.get(vid);
export function removeVideo({ vid, uid, path, cover }: VideoRecord) {
  videos.delete(vid);
  for (const file of [path, cover]) dropFile(file, uid);
}
