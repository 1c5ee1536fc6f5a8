/*
 * Holds the texts, lists and pictures that the gift screens look up through `R`, by name. Many
 * texts are whole labels, but some are only parts, which the code joins with numbers and names.
 * The titles come from the wire module instead of being written again here.
 */
import { titleNames } from "../../../wire/vip";
import { Resources } from "../../base/R";
import pictures from "./pictures.json";

/**
 * The parts must still read as one sentence when joined: `gift_buy`, 2, `gift_one`, the name of a
 * key and `are_you_sure_to_buy` form the question before missing keys are bought.
 */
export const R = new Resources({
  strings: {
    gift: "礼物",
    gift_bag: "背包",
    empty_bag: "空空如也~",
    no_gifts: "暂时没有可以赠送的礼物",
    gift_coin: "币",
    gift_open_box_tips: "现在开箱即有机会获得：",
    lucky_oder: "手气榜",

    reward_give: "在厅里打赏和一对一赠送",
    buy_to_anyone: "可在为任一用户购买",
    buy_in_radio: "可在电台厅购买",
    derect_use: "时可直接使用",
    gift_buy: "购买",
    gift_validity: "有效期:",
    gift_day: "天",
    gift_invalid: "失效",
    permanent_validity: "永久有效",

    give_something: "赠送",
    use_something: "使用",
    gift_discharge: "卸下",
    open_a_box: "开1个",
    in_succession: "连开",
    gift_hint: "提示",
    gift_one: "把",
    gift_sum: "共",
    are_you_sure_to_buy: "才能开启,确定要购买?",

    please_select_num: "请选择数量",
    gift_recharge: "充值",
    please_selecet_a_target_at_least: "请至少选择一个赠送对象",
    please_recharge_first: "该优惠券仅限首次充值的全新用户使用，请充值后再来使用!",
    reward_suc: "已打赏成功",
    coupon_pay_way: "选择支付方式",
    coupon_balance: "余额",
    pay_way_ali: "支付宝",
    pay_way_wechat: "微信",
    coupon_has_deducted: "优惠券已抵扣",
    coupon_pay: "支付¥",

    give_gift: "赠送礼物",
    give_to_friend: "赠送好友:",
    give_ensure: "确定赠送",
    please_select_friend_to_give: "请选择要赠送的好友",
    have_give_to_friend: "已赠送好友",
  },
  arrays: {
    gift_num_array: ["1个", "2个", "3个", "5个", "6个", "9个", "10个", "99个", "999个"],
    gift_title_array: titleNames,
  },
  pictures,
});
