import { Resources } from "../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    gift: "礼物",
    gift_bag: "背包",
    empty_bag: "空空如也~",
    no_gifts: "暂时没有可以赠送的礼物",
    gift_coin: "币",
    reward_give: "在厅里打赏和一对一赠送",
    derect_use: "时可直接使用",
    give_something: "赠送",
    please_select_num: "请选择数量",
    gift_recharge: "充值",
    please_selecet_a_target_at_least: "请至少选择一个赠送对象",
    reward_suc: "已打赏成功",
  },
  arrays: {
    gift_num_array: ["1个", "2个", "3个", "5个", "6个", "9个", "10个", "99个", "999个"],
    gift_title_array: ["子爵", "伯爵", "公爵", "国王", "皇帝"],
  },
  pictures,
});
