import { Resources } from "../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    string_loading: "请求中...",
    be_confirming: "确认中...",
    be_confirm: "确认中(%1)...",
    pay_would_delay_wait: "支付可能会有延迟，请稍等...",
    network_error_retry: "网络异常，重试中...",
    pay_failed_retry: "支付失败，请重试",
    pay_invalid_token: "支付无效token",
    pay_choose: "选择支付方式",
    string_wechat: "微信",
    alipay: "支付宝",
    failed_retry: "支付失败，请重试",
    failed_hasnt_install: "支付失败，可能你未安装%1",
    h5_socket_timeout: "网络请求超时",
    something_went_wrong: "出错了",
    h5_abandon: "放弃",
    has_cancel: "支付已取消",
    try_again: "再试一次",
    recharge_title: "余额充值",
    recharge_choose: "选择充值金额",
    recharge_pay: "支付 ￥%1",
    recharge_minor: "未成年人保护模式下不能充值",
  },
  pictures,
});
