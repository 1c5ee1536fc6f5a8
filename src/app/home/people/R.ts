import { Resources } from "../../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    playing: "正在玩",
    want_to_play: "想要玩",
    want_to_be_invited: "求约玩",
    voice_intro: "语音介绍，%1秒",
    follow: "关注%1",
    chat_with: "和%1聊天",
  },
  pictures,
});
