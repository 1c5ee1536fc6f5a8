/*
 * Holds the texts and pictures of the room page, with %1 as the place of a value.
 */
import { Resources } from "../../../base/R";
import pictures from "./pictures.json";

/**
 * The order of room_love_steps matters: LoveSteps matches index 0 with the state after "wait" in
 * loveStates, and so on. The texts must also differ, as they serve as React keys.
 */
export const R = new Resources({
  strings: {
    room_entering: "正在进入房间",
    room_try_again: "点击重试",
    room_input_password: "请输入密码",
    room_people: "%1人在线",
    room_settings: "房间操作",
    room_game_rules: "游戏规则",
    room_reception: "接待",
    room_owner: "房主",
    room_host: "主持",
    room_alrady_order_few: "本周已点%1单",
    room_avg_use_time: "平均耗时",
    room_follow_admin_room: "来了这么久了，关注一下房主吧",
    room_reject: "残忍拒绝",
    ok: "好",
    followed: "已关注",
    room_package_your_waitter: "打赏下幸苦的接待吧！",
  },
  arrays: {
    room_love_steps: ["嘉宾交流", "选择心动", "心动揭晓"],
  },
  pictures,
});
