/*
 * Holds the texts for inviting friends. In the message, `%1` is the sender's name and `%2` the
 * room's.
 */
import { Resources } from "../../../base/R";

export const R = new Resources({
  strings: {
    room_notice: "提示",
    room_invite_friends_join_room: "邀请好友加入房间吧!",
    room_invite_friend: "邀请好友",
    room_add_member: "添加成员",
    room_invite_join: "邀请加入",
    room_choose_less_friend: "请至少选择一个好友",
    room_had_send: "已发送",
    room_who_invite_join_room: "%1邀请你进入房间%2",
  },
});
