/*
 * Holds the texts and pictures of the pages that close an account.
 */
import { Resources } from "../../../base/R";
import pictures from "./pictures.json";

/**
 * The order of `cancel_conditions` is part of the logic: the conditions page finds the service's
 * reason by the position of a line, so obstacle 5 appears at the fifth line, about the balance. A
 * line inserted above it would move the reason to the wrong condition. Both arrays also supply
 * React keys, so no line may occur twice in its array.
 */
export const R = new Resources({
  strings: {
    account_cancel_title: "账号注销",
    cancel_needs: "账号注销需满足以下条件：",
    cancel_then: "账号注销后，你的账号将：",
    cancel_apply: "申请注销账号",
    cancel_pending: "申请已提交\n请等待工作人员审核",
    cancel_pending_note: "工作人员会在5个工作日内审核，审核通过后，您需在当前页面进行最终确认，才能完成注销",
    cancel_approved: "账号注销申请已审核通过",
    cancel_now: "注销账号",
    cancel_not: "不注销",
    cancel_sure: "注销账号后账号信息无法恢复，确定要注销吗？",
    cancel_done: "注销成功",
    cancel_taken_back: "已撤回账号注销申请，继续使用吧",
    cancel_waiting: "请求中...",
    cancel_applied: "申请成功",
    cancel_get_code: "获取验证码",
    cancel_resend: "重新发送",
    cancel_code_note: "验证码是4位数字",
    cancel_next: "下一步",
  },
  arrays: {
    cancel_conditions: [
      "1. 注册满3个月，已绑定手机号并通过身份认证",
      "2. 30天内无任何异常或敏感操作（异地登录、更换手机号、更换微信/QQ绑定）",
      "3. 账号未被永久封禁",
      "4. 账号无未解除的第三方绑定",
      "5. 账号余额为0，无任何余额、魅力值",
      "6.无未完成的邀约/红包、背包里无未使用的礼物/守护/坐骑/头像框等物品、无未到期的贵族、无未到期的个人守护/电台守护",
      "7. 无未解散创建的家族/群组，未退出加入的家族/群组",
    ],
    cancel_consequences: [
      "1. 无法登录本app，所有信息将被永久删除",
      "2. 手机号将会解绑，解绑后90天内该手机号无法再注册",
      "3. 实名认证信息将会解绑，解绑后可再次绑定其他账号",
      "4. 账户余额将清空，背包物品、优惠券、VIP等级、红人等特权和称号将作废无法恢复",
    ],
  },
  pictures,
});
