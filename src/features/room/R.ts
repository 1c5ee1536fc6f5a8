/*
 * Holds the texts of the room by key, without pictures.
 */
import { Resources } from "../../base/R";

/**
 * Where a text has `%1`, `R.string` puts its argument there, so the marker must stay when the
 * wording changes. The keys are what the code refers to; the texts can change freely.
 */
export const R = new Resources({
  strings: {
    room_chat_con_failed_retry: "聊天室连接失败，请重试",
    room_leave_long_time_was_droped: "长时间未链接，你已掉线",
    room_u_be_kickout: "你已被踢出房间",
    room_cur_room_was_closed: "本房间已被关闭",
    room_u_was_leaved_mic: "你已被下麦",
    room_u_was_closed_mic: "你已被禁麦",
    room_your_mic_was_closed: "你所在的麦位已被封闭",
    room_choose_your_heart_one: "请选择你的心动%1",
    male_god: "男神",
    goddess: "女神",
    room_open_mic_per: "打开权限",
    room_up_mic_need_per: "上麦需要开启麦克风权限",
    room_need_password: "请输入房间密码",
    room_operate_ok: "操作成功",
    room_no_voice: "语音连接失败",
    room_operate_options: "操作选项",
    room_ten_mins: "10分钟",
    one_hour: "1小时",
    one_day: "1天",
    one_week: "一周",
    one_month: "一个月",
    room_change_mic_mode_free: "征召玩家房间将改为自由上麦模式，是否征召？",
    room_cant_join_chat_room: "你暂时无法进入聊天室",
  },
});
