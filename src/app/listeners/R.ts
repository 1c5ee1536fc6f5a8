import { Resources } from "../../base/R";

export const R = new Resources({
  strings: {
    send_gift: "发送礼物",
    send_package: "发送红包",
    login_over: "登录已失效，请重新登录",
    storage_full: "手机存储空间不足，新消息和设置只在本次打开期间保留",
    storage_failed: "暂时无法在手机上保存，新消息和设置只在本次打开期间保留",
    storage_held: "另一个页面占用了本机数据，请关闭它后重新打开",
    storage_damaged: "本机数据曾损坏，歌单、剧本笔记、聊天置顶或未发送的消息可能不完整",
  },
});
