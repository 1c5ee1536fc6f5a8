import { Resources } from "../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    follow: "关注",
    followed: "已关注",
    person_page: "%1的主页",
    choose_or_search: "选择或输入昵称",
    no_friends: "还没有相互关注的好友",
    chosen: "已选择",
  },
  pictures,
});
