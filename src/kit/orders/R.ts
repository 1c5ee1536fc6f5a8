import { Resources } from "../../base/R";

export const R = new Resources({
  strings: {
    chat_with_text: "图文聊天",
    chat_with_video: "视频通话",
    chat_with_audio: "语音连麦",
    chat_offline: "线下约见",
  },
});
