/*
 * Defines the texts and pictures for the video player's controls.
 */
import { Resources } from "../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    base_retry: "重试",
    video_play: "播放",
    video_pause: "暂停",
    video_unmute: "打开声音",
  },
  pictures,
});
