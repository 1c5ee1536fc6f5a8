/*
 * Holds the texts and pictures of the dispatch pages.
 */
import { Resources } from "../../../base/R";
import pictures from "./pictures.json";

/**
 * The order of room_choose_sexs matters: the order page sends an entry's index as the sex, so the
 * first must stay "any".
 */
export const R = new Resources({
  strings: {
    all: "全部",
    gender: "性别",
    sure: "确定",
    room_send_order: "派单",
    room_send_confirm: "确定发送",
    room_service_category: "品类",
    room_service: "服务",
    room_msg_push: "消息推送",
    room_send_order_question: "派单消息推送给哪些人?",
    room_choose_service: "选择服务",
    room_choose_sex_title: "选择性别",
    room_choose_limit_5: "最多选择5项",
    room_data_issus: "数据应该出了点问题",
    room_description: "描述",
    room_chat_short_online: "语音",
    room_chat_short_offline: "线下",
  },
  arrays: { room_choose_sexs: ["不限", "男", "女"] },
  pictures,
});
