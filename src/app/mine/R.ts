/*
 * Holds the texts and pictures of the user's own tab. The first nine keys equal the names in
 * `MineItem`, by which the screen looks up its labels.
 */
import { Resources } from "../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    wallet: "我的钱包",
    mall: "会员商城",
    account: "账号设置",
    auth: "资质认证",
    invite: "邀约",
    help: "帮助",
    share: "分享",
    consult: "客服咨询",
    about: "关于我们",
    under_minor_auth_notice: "未成年人保护模式下不能申请资质",
    not_logged_in: "未登录",
    options: "操作选项",
    vip_service: "客服(VIP)",
    advisory_service: "客服(咨询)",
    suggestion_service: "客服(建议)",
  },
  pictures,
});
