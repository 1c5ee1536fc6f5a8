import type { Video as SentVideo } from "../../../wire/videos";
import { api, openApi } from "../../server/api";
import { command } from "../../server/control";
import { http } from "../../server/http";
import { pageOf } from "../../server/pageOf";
import { accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { pace } from "../../world/pace";
import { Refusal } from "../../world/Refusal";
import { relations } from "../../world/relations";
import { numberOf, serialOf } from "../../world/serials";
import { addVideo, clip, findVideo, removeVideo, type Video, videosFor } from "./videos";

/** "12.8w" */
const crowd = (views: number) => (views < 10_000 ? `${views}` : `${(views / 10_000).toFixed(1)}w`);

/** As clients read it: each word is a text. */
export function sentVideo({ vid, uid, path, cover, width, height, at, views }: Video): SentVideo {
  const { name = "", icon = "" } = accounts.get(uid) ?? {};
  const numbers = { uid, width, height, dateline: Math.floor(at / 1000), view_num: crowd(views) };
  const texts = Object.fromEntries(Object.entries(numbers).map(([key, value]) => [key, `${value}`]));
  return { ...(texts as Record<keyof typeof numbers, string>), vid: serialOf(vid), path, cover, name, icon };
}

openApi("video/index", ({ me, form }) => {
  const videos = videosFor(me).filter(({ uid }) => !(me && relations.isApart(me.uid, uid)));
  return pageOf(videos, form.page, 12).rows.map(sentVideo);
});

// clients write the page into the path, and their signature behind it
http.get("/video/:feed{index&page=\\d+}", ({ req: { url, raw } }) =>
  http.fetch(new Request(url.replace(/&(page=\d+)\??/, "?$1&"), { headers: raw.headers })),
);

api("video/delete", ({ me, form }) => {
  const video = findVideo(numberOf(form.vid));
  if (video?.uid !== me.uid) throw new Refusal("视频不存在");
  removeVideo(video);
});

/** Whoever looks at one again and again is still one viewer. */
const seen = pace(1, 3_600_000);

openApi("video/view", ({ me, address, form }) => {
  const video = findVideo(numberOf(form.vid));
  const view = `${me?.uid ?? address} ${form.vid}`;
  if (!video || seen.isOver(view)) return;
  seen.count(view);
  video.views++;
});

declare module "../../server/control" {
  interface Commands {
    /** Somebody has filmed something, and it is checked already. */
    film(args: { uid: number; at?: number }): Video;
  }
}

command("film", ({ uid, at = 0 }) => addVideo(accounts.find(uid), { ...clip(at), at: now() - 3_600_000 }));
