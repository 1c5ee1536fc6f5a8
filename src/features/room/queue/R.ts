import { Resources } from "../../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    room_wait_list: "排麦列表",
    room_boss_wait_list: "老板位排麦列表",
    room_empty_waiting_mic_users: "还没有排队上麦的人",
    room_pick_up_mic: "抱上麦",
    room_wait_other_up_mic: "等待对方上麦...",
    room_cancel_wait_mic: "取消排麦",
    room_canceled_wait_mic: "已取消排麦",
    room_waiting: "%1人排麦",
    room_waiting_boss: "%1人排老板位",
    room_call_for: "征召",
    room_call_for_stop: "征召中  •  停止",
    room_fold: "收起",
    room_unfold: "展开",
  },
  pictures,
});
