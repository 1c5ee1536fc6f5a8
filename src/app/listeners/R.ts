import { Resources } from "../../base/R";

export const R = new Resources({
  strings: {
    send_gift: "发送礼物",
    send_package: "发送红包",
    login_over: "登录已失效，请重新登录",
    storage_full: "手机存储空间不足，新消息和设置可能丢失，请尽快清理",
    storage_failed: "暂时无法保存到手机，关闭后新消息和设置可能丢失",
    storage_held: "已在另一个页面打开，请关闭那个页面，再重新进入",
    storage_damaged: "本机数据曾损坏，歌单、剧本笔记、聊天置顶或未发送的消息可能不完整",
  },
});
