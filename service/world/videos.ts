import { type Account, accounts } from "./accounts";
import { chance } from "./chance";
import { now } from "./clock";
import { kept, next } from "./kept";
import "./people";

/** Something that somebody has filmed. */
export interface Video {
  vid: number;
  uid: number;
  /** In the storage, as its cover. */
  path: string;
  cover: string;
  width: number;
  height: number;
  at: number;
  views: number;
}

const videos = kept<number, Video>("videos");

/** So long somebody looks at each before others may. */
const review = 30_000;
const isChecked = ({ at }: Video) => now() - at > review;

/** Whose clips lie beside the pictures, and how high each is. */
const filmed = [110000007, 110015845, 110023764, 110031683, 110039602, 110142549];
const heights = [640, 560, 680, 600, 640, 520];

const people = [...accounts.all.values()].filter(({ simulated }) => simulated);
for (const [index, { uid }] of people.entries()) {
  const { int, next: luck } = chance(`video ${uid}`);
  const own = filmed.indexOf(uid);
  if (own < 0 && luck() < 0.6) continue;
  const clip = own < 0 ? int(0, filmed.length) : own;
  const film = { path: `clip/${clip}.webm`, cover: `clip/${clip}.webp`, width: 480, height: heights[clip] ?? 640 };
  videos.add(index + 1, {
    vid: index + 1,
    uid,
    ...film,
    at: Date.parse("2025-05-01") - int(0, 9e8),
    views: Math.round(10 ** (1.5 + 3.7 * luck())),
  });
}

/** What the asker may see: everybody's once it is checked, and his own at once. Newest first. */
export const videosFor = (me: Account | undefined) =>
  [...videos.values()].filter((video) => video.uid === me?.uid || isChecked(video)).sort((a, b) => b.at - a.at);

export const videosOf = (uid: number, me: Account | undefined) => videosFor(me).filter((video) => video.uid === uid);

export function addVideo({ uid, sex }: Account, film: Pick<Video, "path" | "width" | "height"> & Partial<Video>): Video {
  const vid = next("video", 10_000);
  // nobody here can look into a film, so its cover shows who made it
  const cover = `life/${sex === 1 ? "m" : "f"}${uid}-0.webp`;
  return videos.add(vid, { vid, uid, cover, at: now(), views: 0, ...film });
}

export const findVideo = (vid: unknown) => videos.get(Number(vid));
export const removeVideo = ({ vid }: Video) => videos.delete(vid);
