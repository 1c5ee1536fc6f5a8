import type { Video as SentVideo } from "../../wire/profile";
import { api, openApi } from "../server/api";
import { accounts } from "../world/accounts";
import { Refusal } from "../world/Refusal";
import { findVideo, removeVideo, type Video } from "../world/videos";

/** As clients read it: each word is a text. */
export function sentVideo({ vid, uid, path, cover, width, height, at, views }: Video): SentVideo {
  const { name = "", icon = "" } = accounts.get(uid) ?? {};
  const numbers = { vid, uid, width, height, dateline: Math.floor(at / 1000), view_num: views };
  const texts = Object.fromEntries(Object.entries(numbers).map(([key, value]) => [key, `${value}`]));
  return { ...(texts as Record<keyof typeof numbers, string>), path, cover, name, icon };
}

api("video/delete", ({ me, form }) => {
  const video = findVideo(form.vid);
  if (video?.uid !== me.uid) throw new Refusal("视频不存在");
  removeVideo(video);
});

openApi("video/view", ({ query }) => {
  const video = findVideo(query.vid);
  if (video) video.views++;
});
