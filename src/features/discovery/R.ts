/*
 * Holds the texts, level names and pictures of the discovery feature; the order of `levels`
 * matters, because `DiscoveryItemWidget` looks a name up by the leader's level minus 1.
 */
import { Resources } from "../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    discovery: "发现",
    game_gods: "游戏大神",
    fun_room: "娱乐房",
    group_room: "开黑房",
    game_room: "游戏房",
    nearby: "附近",
    rank_board: "排行榜",
    beautiful_people: "颜值大神",
    activity: "活动",
    no_data: "暂无数据",
    nearby_filter: "筛选",
    only_men: "只看男生",
    only_women: "只看女生",
    all_people: "查看全部",
    nearby_need_place: "授权开启定位，才能和附近的小伙伴愉快玩耍呦",
    nearby_allow: "去打开",
    people_online: "%1人在线",
  },
  arrays: { levels: ["子爵", "伯爵", "公爵", "国王", "皇帝"] },
  pictures,
});
