import { Resources } from "../../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    room_seat: "%1号麦",
    room_seat_closed: "已封闭",
    room_seat_muted: "已禁麦",
    room_offline: "离线",
    room_speaking: "正在说话",
    room_owner: "房主",
    room_admin_chair: "房主位",
    room_reception: "接待",
    room_boss: "老板",
    room_goddess_seat: "女神位",
    room_god_seat: "男神位",
    room_has_choosed: "已选",
    room_un_choose: "未选",
    room_choose: "选择%1号",
    room_reveal: "揭晓%1号的选择",
  },
  pictures,
});
