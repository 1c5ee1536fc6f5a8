import { Resources } from "../../base/R";

export const R = new Resources({
  strings: {
    base_retry: "重试",
    video_play: "播放",
    video_pause: "暂停",
  },
});
