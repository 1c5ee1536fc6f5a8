/*
 * Holds the home tab's texts and pictures; where a text contains `%1`, callers pass a number along
 * with its name.
 */
import { Resources } from "../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    home_title: "开黑",
    home_search: "搜索",
    home_offline: "网络连接错误",
    home_no_rooms: "还没有人开黑，稍后再来看看",
    home_activity: "活动",
    no_activities: "暂无活动，敬请期待",
    game_king: "王者荣耀",
    game_chook: "和平精英",
    people_playing: "%1人在玩",
    girls: "%1位女生",
    boys: "%1位男生",
    waits_for_players: "等人加入",
  },
  pictures,
});
