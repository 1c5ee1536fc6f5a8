/*
 * Holds the texts and pictures for sharing a card, looked up by key.
 */
import { Resources } from "../../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    share_title: "选择分享方式",
    share_wechat: "微信",
    share_friend: "微信朋友圈",
    share_now: "分享",
    share_copied: "链接已复制，粘贴给好友吧",
    share_qzone: "QQ空间",
  },
  pictures,
});
