import { Resources } from "../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    follow: "关注",
    followed: "已关注",
    person_page: "%1的主页",
    choose_or_search: "选择或输入昵称",
    no_friends: "还没有相互关注的好友",
    nobody_found: "没有找到这样的好友",
    chosen: "已选择",
    add_to_blacklist: "拉黑",
    leave_the_blacklist: "解除拉黑",
    notice_add_to_blacklist: "拉黑后将通知对方、相互不能发消息且自动取消双方的关注,是否确定",
    sure: "确定",
    operate_completed: "已完成操作",
    hide_in_this_ranklist: "在本榜单中隐身",
    game_peace: "和平精英",
    game_king: "王者荣耀",
    zone_qq: "QQ区",
    zone_wechat: "微信区",
  },
  en: {
    add_to_blacklist: "Block",
    leave_the_blacklist: "Unblock",
    notice_add_to_blacklist:
      "After pulling black, the other party will be notified, they will not be able to send messages to each other and automatically cancel the attention of both parties.",
    cancel: "Cacel",
    sure: "Sure",
    operate_completed: "Done",
  },
  pictures,
});
