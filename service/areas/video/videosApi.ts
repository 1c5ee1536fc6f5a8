import type { Video as SentVideo } from "../../../wire/videos";
import { api, publicApi } from "../../server/api";
import { registerCommand } from "../../server/control";
import { httpApp } from "../../server/httpApp";
import { pageOf } from "../../server/pageOf";
import { accountRelations } from "../../world/accountRelations";
import { accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { Refusal } from "../../world/Refusal";
import { rateLimit } from "../../world/rateLimit";
import { numberToSerial, serialToNumber } from "../../world/serials";
import { addVideo, bundledVideo, findVideo, removeVideo, type VideoRecord, videosFor } from "./videos";

/** Formats a number of views, such as "12.8w". */
const crowd = (views: number) => (views < 10_000 ? `${views}` : `${(views / 10_000).toFixed(1)}w`);

/** The format that clients expect, with numbers as strings. */
export function toVideoReply({ vid, uid, path, cover, width, height, at, views }: VideoRecord): SentVideo {
  const { name = "", icon = "" } = accounts.get(uid) ?? {};
  const numbers = { uid, width, height, dateline: Math.floor(at / 1000), view_num: crowd(views) };
  const texts = Object.fromEntries(Object.entries(numbers).map(([key, value]) => [key, `${value}`]));
  return { ...(texts as Record<keyof typeof numbers, string>), vid: numberToSerial(vid), path, cover, name, icon };
}

publicApi("video/index", ({ me, form }) => {
  const videos = videosFor(me).filter(({ uid }) => !(me && accountRelations.isEitherBlocked(me.uid, uid)));
  return pageOf(videos, form.page, 12).rows.map(toVideoReply);
});

// Clients put the page number into the path, followed by their signature.
httpApp.get("/video/:feed{index&page=\\d+}", ({ req: { url, raw } }) =>
  httpApp.fetch(new Request(url.replace(/&(page=\d+)\??/, "?$1&"), { headers: raw.headers })),
);

api("video/delete", ({ me, form }) => {
  const video = findVideo(serialToNumber(form.vid));
  if (video?.uid !== me.uid) throw new Refusal("视频不存在");
  removeVideo(video);
});

/** Limits the views that count: one an hour for each video and user, or network address of a guest. */
const seen = rateLimit(1, 3_600_000);

publicApi("video/view", ({ me, address, form }) => {
  const video = findVideo(serialToNumber(form.vid));
  const view = `${me?.uid ?? address} ${form.vid}`;
  if (!video || seen.isOver(view)) return;
  seen.count(view);
  video.views++;
});

declare module "../../server/control" {
  interface Commands {
    /** Adds a video that is already reviewed. */
    film(args: { uid: number; at?: number }): VideoRecord;
  }
}

registerCommand("film", ({ uid, at = 0 }) => addVideo(accounts.find(uid), { ...bundledVideo(at), at: now() - 3_600_000 }));
