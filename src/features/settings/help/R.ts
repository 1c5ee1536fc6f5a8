import { Resources } from "../../../base/R";

/** The title and the summary of each article. */
export const R = new Resources({
  arrays: {
    topic_k4: ["认证用户", "职能介绍 审核标准"],
    topic_k5: ["邀约问题", "邀约攻略 退款申诉"],
    topic_k6: ["接单攻略", "快速赚取 第一桶金"],
    topic_k7: ["收入提现", "收入结算 提取规则"],
    topic_k8: ["价格体系", "接单单价 升级规则"],
    topic_k9: ["权益保护", "防骚扰、反投诉退单"],
    topic_k10: ["账号充值", "充值未到账 未扣款"],
    topic_k11: ["信息发布规范", "图文视频信息发布规范"],
    topic_k12: ["用户行为规则", "行为规范 处罚方式"],
    topic_k13: ["安卓用户教程", "解决安卓无消息提醒"],
    topic_k14: ["聊天室管理规范", "聊天室管理规范"],
    topic_k16: ["信用体系", "信用体系"],
    topic_k18: ["小游戏玩法", "小游戏玩法说明"],
    topic_k19: ["家族介绍", "家族介绍"],
    topic_k20: ["真心话介绍", "真心话介绍"],
    topic_k21: ["开箱子", "开箱子物品掉落概率"],
    topic_k22: ["模拟器", "模拟器使用说明"],
  },
});
