import { Resources } from "../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    add_friend: "添加好友",
    search_stranger_condition: "按条件查找陌生人",
    add_wechat_friend: "添加微信好友",
    add_qq_friend: "添加QQ好友",
    no_friend: "还没有相互关注的好友",
    no_follow: "还没有关注任何人",
    no_fans: "还没有粉丝，去房间里露个脸吧",
    no_group: "还没有加入群聊",
    start_group_chat: "发起群聊",
    new_group: "新群聊",
  },
  pictures,
});
