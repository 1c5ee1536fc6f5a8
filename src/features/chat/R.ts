/*
 * Gathers the Chinese texts and the pictures of the chat in one resource object, from which the
 * chat's components take them by key.
 */
import { Resources } from "../../base/R";
import pictures from "./pictures.json";

/**
 * The keys are looked up exactly as spelled, including `chat_item_copyed` and `chat_follow_reson`,
 * so renaming one means changing its callers too.
 */
export const R = new Resources({
  strings: {
    chat_follow_reson: "该用户开启了聊天保护设置，只接收关注人的消息",
    chat_input_hintext: "请输入内容...",
    chat_item_menu_delete: "删除",
    chat_item_menu_copy: "复制",
    chat_item_menu_recall: "撤回",
    chat_item_menu_title: "操作选项",
    chat_item_copyed: "已复制",
    chat_wait_for_loading: "加载中，请等待...",
    chat_send: "发送",
    chat_send_again: "发送失败，点击重发",
    chat_friend_send_a_voice: "好友发来一段语音",
    chat_photo: "图片",
    chat_voice: "语音",
    chat_gift: "礼物",
    chat_room: "他在的房间",
    chat_sending: "已发送",
    chat_read: "已读",
    press_to_talk: "按住说话",
    record_time_too_short: "录音时间太短了",
    record_failed: "录音失败，请确认是否有使用麦克风的权限",
    record_has_cancel: "已取消",
    upglide_to_cancel: "手指上滑，取消发送",
    loosen_to_cancel: "松开手指，取消发送",
  },
  pictures,
});
