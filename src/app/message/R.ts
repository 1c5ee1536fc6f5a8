/*
 * Holds the texts and pictures of the message tab, which its other modules look up by key.
 */
import { Resources } from "../../base/R";
import pictures from "./pictures.json";

/**
 * The `msg_tab_` keys are put together from the section names at run time, so a search for a full
 * key does not find their use. Renaming a section means renaming its key.
 */
export const R = new Resources({
  strings: {
    msg_tab_message: "消息",
    msg_tab_friend: "好友",
    msg_tab_follow: "关注",
    msg_tab_fans: "粉丝",
    msg_tab_group: "群组",
    new_fans: "有新的好友关注你哦～",
    fleet_requests: "有人申请加入本家族～",
    start_group_chat: "发起群聊",
    create_family: "创建家族",
    my_room: "我的房间",
    add_friend: "添加好友",
    choose_operate: "选择操作",
    fleet_needs_title: "开通贵族后即可创建家族",
    fleet_needs_identity_too: "创建家族还需要进行身份认证。",
    fleet_get_title: "马上开通",
    fleet_needs_identity: "创建家族需要进行身份认证，是否现在进行身份认证？",
    fleet_check_identity: "确认",
    fleet_is_yours: "您已创建家族",
    fleet_is_joined: "您已加入家族",
    fleet_title_ended: "贵族已过期，重新购买任一爵位可创建家族",
    fleet_no_title: "开通任一爵位可创建家族",
  },
  pictures,
});
