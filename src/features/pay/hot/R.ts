/*
 * Supplies the texts and pictures of the page where users apply to count as famous, looked up by
 * key. `%1` takes the first argument given with the key, here the app's name.
 */
import { Resources } from "../../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    hot_user_auth: "红人认证",
    hot_gives: "通过红人认证后将享有以下特权",
    hot_sign: "认证标识",
    hot_shown: "官方推荐",
    hot_home: "个性主页",
    hot_hint: "请填写你的认证说明...",
    hot_needs: "认证要求",
    hot_submit: "提交申请",
    hot_wait: "待审核",
    hot_agree: "审核通过",
    hot_sent: "认证申请已提交，客服会尽快与您取得联系",
    hot_failed: "提交失败，请重试~",
    hot_followed: "人气大神",
    hot_followed_text: "在%1平台上关注数超过千人的大神",
    hot_anchor: "人气主播",
    hot_anchor_text: "斗鱼、虎牙、熊猫、触手、全民等直播平台上有较高人气和影响力的主播",
    hot_famous: "业内名人",
    hot_famous_text: "英雄联盟、绝地求生、王者荣耀、刺激战场等游戏的知名战队现役/退役成员或其他业内名人",
  },
  pictures,
});
