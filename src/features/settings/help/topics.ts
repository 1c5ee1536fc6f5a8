/*
 * Builds the list of help topics from one table that holds icon, title, summary and article key,
 * and adapts it to the platform when the module loads.
 */
import { platform } from "../../../base/phone/platform";

interface Topic {
  /** Of the service's article. */
  key: string;
  icon: number;
  title: string;
  message: string;
}

const isAndroid = platform === "android";
/**
 * On Android "k4" becomes "k4a", and elsewhere it stays "k4".
 */
const own = (key: string) => (isAndroid ? `${key}a` : key);

const all: [icon: number, title: string, message: string, key: string][] = [
  [2, "认证用户", "职能介绍 审核标准", own("k4")],
  [3, "邀约问题", "邀约攻略 退款申诉", "k5"],
  [4, "接单攻略", "快速赚取 第一桶金", "k6"],
  [5, "收入提现", "收入结算 提取规则", own("k7")],
  [6, "价格体系", "接单单价 升级规则", "k8"],
  [7, "权益保护", "防骚扰、反投诉退单", "k9"],
  [8, "账号充值", "充值未到账 未扣款", own("k10")],
  [9, "信息发布规范", "图文视频信息发布规范", "k11"],
  [10, "用户行为规则", "行为规范 处罚方式", "k12"],
  [11, "安卓用户教程", "解决安卓无消息提醒", "k13"],
  [14, "聊天室管理规范", "聊天室管理规范", "k14"],
  [16, "信用体系", "信用体系", "k16"],
  [18, "小游戏玩法", "小游戏玩法说明", "k18"],
  [19, "家族介绍", "家族介绍", "k19"],
  [20, "真心话介绍", "真心话介绍", "k20"],
  [21, "开箱子", "开箱子物品掉落概率", "k21"],
  [22, "模拟器", "模拟器使用说明", "k22"],
];

/**
 * The tutorial for Android phones is dropped elsewhere. Its key never gets the suffix, so
 * comparing with "k13" works.
 */
export const topics: Topic[] = all
  .filter(([, , , key]) => isAndroid || key !== "k13")
  .map(([icon, title, message, key]) => ({ icon, title, message, key }));
