import { deployment } from "../base/deployment";
import { Resources } from "../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    tab_home: "广场",
    tab_message: "聊天",
    tab_discovery: "发现",
    tab_mine: "我的",
    send_gift: "发送礼物",
    send_package: "发送红包",
    lock_title: "已锁定",
    lock_text: "验证指纹或面容后继续",
    login_again: "重新登录",
    login_over: "登录已失效，请重新登录",
    retry: "重试",
    moved_title: `${deployment.appName} 已在另一个页面打开`,
    moved_text: "同一时间只能在一个页面中使用",
    moved_return: "在这里继续",
    storage_full: "手机存储空间不足，新消息和设置只在本次打开期间保留",
    storage_failed: "暂时无法在手机上保存，新消息和设置只在本次打开期间保留",
    storage_held: "另一个页面占用了本机数据，请关闭它后重新打开",
    storage_damaged: "本机数据曾损坏，歌单、剧本笔记、聊天置顶或未发送的消息可能不完整",
    start_failed_title: `${deployment.appName} 没能启动`,
    start_failed_text: "请检查网络和浏览器的存储空间",
  },
  pictures,
});
