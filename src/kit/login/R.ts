import { Resources } from "../../base/R";

export const R = new Resources({
  strings: {
    sms_asking: "请求中...",
    sms_later: "请稍后再试",
    sms_phone_hint: "请输入手机号",
    sms_code_hint: "请输入验证码",
    sms_send: "发验证码",
    sms_sent: "验证码已发送",
    sms_wrong_phone: "错误的手机号码",
    sms_wrong_code: "错误的验证码，请重试",
  },
});
