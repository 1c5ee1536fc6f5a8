/*
 * Holds the texts and pictures of the red envelope screens, which look them up by key through
 * R.string and R.imagePath.
 */
import { Resources } from "../../base/R";
import pictures from "./pictures.json";

/**
 * The keys are a contract with the views: PersonalEnvelopeView, for one, picks them through a
 * table from status to key, so renaming a key means changing it there too. %1 marks the place of
 * an argument: with the name "Li", you_send_to_somebody_red_envelope reads "你发给 Li 的红包". A
 * translation has to keep that mark, or the name is lost.
 */
export const R = new Resources({
  strings: {
    give_red_envelope: "发红包",
    select_the_money_of_red_envelop: "选择红包金额",
    or_custom_money_of_red_envelop: "或者自定义红包大小",
    confirm_again_then_adversary_receive: "再次确认，对方才能收到红包",
    give_money_to_red_envelope: "塞钱进红包",
    the_money_can_be_integer: "红包金额只支持整数",
    please_select_the_money: "请选择红包金额",
    chat_reward_suc: "已打赏成功",

    type_of_red_envelope: "红包类型",
    select_red_envelope_type: "选择红包类型",
    normal_red_envelope: "普通红包",
    random_lucky: "拼手气",
    package_total_money: "总金额",
    total_money_of_red_envelop: "红包总金额",
    the_num_of_red_envelope: "红包个数",
    total_num_of_the_family: "本家族共%1人",
    package_all_the_best: "顺心如意，富贵在即",
    unclaimed_red_envelope_will_return: "未领取的红包，将于24小时后退还至%1余额",
    please_input_total_money_of_envelope: "请输入红包总金额",
    please_input_num_of_envelope: "请输入红包个数",
    the_num_of_envelop_more_than_person: "红包个数不能超过家族人数",
    the_money_of_envelop_too_little: "红包总金额太少，每人至少要有1分钱",

    you_send_to_somebody_red_envelope: "你发给 %1 的红包",
    send_you_red_envelope: "发给你的红包",
    waiting_for_confirm: "等待确认中",
    has_send_back: "已退还",
    chat_has_done: "已完成",
    chat_done: "完成",
    package_send_back: "退还",
    give_you_a_red_envelope: "给你发了一个红包",
    open_red_envelope: "开红包",
    check_get_detail: "查看领取详情>",

    red_envelope_detail: "红包详情",
    package_luck: "拼",
    already_received: "已领取",
    num_and_total: "个, 共",
    package_best_of_lucky: "手气最佳",
    nobody_has_received: "还没有人领取",
  },
  pictures,
});
