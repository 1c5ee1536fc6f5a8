/*
 * Texts and pictures of the room lists, looked up by key through R. In a text, %1 stands for the
 * first argument: R.string("girls", 3) gives "3位女生". A new key has to be added here before a
 * component can use it.
 */
import { Resources } from "../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    rank_hot_game: "热玩",
    room_config_hot: "热门",
    room_config_radio: "电台",
    room_config_joy: "娱乐",
    room_config_order: "点单",
    room_config_cp: "处对象",
    room_config_chat: "聊天",
    rank_no_data: "暂无数据",
    rank_gaming: "游戏中",
    rank_anchor: "主播",
    rank_reception: "接待",
    rank_busy: "忙碌",
    rank_order: "点单",
    rank_leisure: "空闲",
    rank_has_attention: "已关注",
    new_room: "创建房间",
    has_password: "有密码",
    girls: "%1位女生",
    boys: "%1位男生",
    top_love: "真爱榜",
    top_noble: "贵族榜",
    top_sweet: "守护榜",
  },
  pictures,
});
