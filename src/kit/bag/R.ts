import { Resources } from "../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    choose_num: "选择数量",
    select_less: "减少",
    select_more: "增加",

    cant_open_box_for_the_moment: "暂时无法开箱子",
    no_enough_box: "没有足够的箱子，送礼物时会掉落箱子",

    copper_key: "铜钥匙",
    silver_key: "银钥匙",
    gold_key: "金钥匙",

    coupon_price: "%1币",
    coupon_gift_desc: "可在打赏%1时使用",
    coupon_gift_newpay_desc: "仅全新账号打赏%1时使用",
    coupon_defend_desc: "可在为任一用户购买/续费%1时使用",
    coupon_radio_defend_desc: "仅限在电台厅购买/续费%1时使用",
    coupon_title_desc: "仅限首次开通%1爵位时使用",
    coupon_title_renew_desc: "仅限续费%1爵位时使用",
    coupon_key_desc: "购买%1时可抵扣%2币",
    coupon_key_newpay_desc: "仅全新账号购买%1时可抵扣%2币",

    perhaps_used: "没有收到刚才操作的结果，可能已经成功。要再来一次吗？",
    use_success: "%1已生效",
    header_on: "您已经戴上了%1",
    header_off: "您已经卸下了%1",
  },
  pictures,
});
