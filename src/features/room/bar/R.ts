import { Resources } from "../../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    room_operate_options: "操作选项",
    room_up_mic: "上麦",
    room_join: "参加",
    room_be_boss_chair: "做老板位",
    room_normal_chair: "普通位",
    room_try_voice: "试音",
    room_order: "点单",
    room_send_order: "派单",
    end: "结束",
    room_no_boss_cant_order: "老板位上没有人，无法派单",
    room_open_mic: "开麦",
    room_close_mic: "闭麦",
    room_cant_open_while_close_mic: "已经被禁麦，无法打开",
    room_skill: "看看技能",
    room_gift: "送礼物",
    room_no_one_to_reward: "没有可打赏的人",
    room_emote: "表情",
    room_write: "发言",
    room_send: "发送",
    room_say: "说点什么...",
    room_paste: "粘贴",
  },
  pictures,
});
