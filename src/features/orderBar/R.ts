/*
 * Holds the texts and pictures of the bar above a chat, looked up by key.
 */
import { Resources } from "../../base/R";
import pictures from "./pictures.json";

/**
 * Components use these keys as literals, for example in the `labels` of the order bar, so rename
 * them in both places. `order_running` ends with a comma because the turn text follows it
 * directly.
 */
export const R = new Resources({
  strings: {
    chat_confirm: "确认",
    chat_reject: "拒绝",
    chat_start: "开始",
    chat_done: "完成",
    chat_application_for_refund: "申请退款",
    chat_complain: "申诉",
    chat_accept_refund: "接受退款",
    chat_reject_refund: "拒绝退款",
    chat_evaluate: "评价",
    order_times: "次",
    order_running: "进行中，",
    add_gift: "加送礼物",
    follow_me_to_be_my_friend: "关注我，成为我的好友吧",
    chat_follow: "关注",
    chat_has_followed: "已关注",
    chat_invite: "邀约",
    send_a_gift_to_me: "送我一个礼物吧",
    defend_me_to_be_my_cp: "守护我，做我的甜心CP",
    not_interested: "不感兴趣",
    chat_sweet_defend: "甜蜜守护",
  },
  pictures,
});
