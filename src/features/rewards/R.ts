/*
 * Holds the texts and pictures of the rewards, where `%1` marks the place of an argument.
 */
import { Resources } from "../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    reward_title: "恭喜获得",
    reward_new_pack: "新人礼包",
    reward_back_pack: "老用户回馈大礼包",
    reward_in_bag: "恭喜你,%1张优惠券已放入背包",
    reward_show_bag: "查看背包",
    reward_waits: "查看奖励",
  },
  pictures,
});
