import { Resources } from "../../../base/R";

export const R = new Resources({
  strings: {
    account_setting_title: "账号与安全",
    account_phone: "手机号",
    account_wechat: "微信",
    account_safe_phone: "安全手机号",
    account_unbound: "未绑定",
    account_change_phone: "是否要更换手机号？",
    account_change_safe: "是否要更换安全手机号？",
    account_bind_phone: "填写手机号进行绑定",
    account_bind_safe: "请输入安全手机号进行绑定",
    account_unbind_wechat: "是否要解绑该微信号？",
    account_unbind_qq: "是否要解绑该QQ号？",
    account_unbind_done: "解绑成功!",
    account_bind_done: "绑定成功了",
    account_identity: "身份认证",
    account_checking: "待审核",
    account_checked: "已认证",
    account_unchecked: "未认证",
    account_withdrawal: "提现账号",
    account_cancel: "注销账号",
    account_lock_refused: "验证失败，无法更改",
    account_lock_done: "设置成功！",
  },
});
