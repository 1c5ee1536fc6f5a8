/*
 * Holds the texts and pictures of the app's own screens under keys. The tab bar builds the tab_
 * keys from the tab names, so the two have to change together.
 */
import { deployment } from "../base/deployment";
import { Resources } from "../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    tab_home: "广场",
    tab_message: "聊天",
    tab_discovery: "发现",
    tab_mine: "我的",
    lock_title: "已锁定",
    lock_text: "验证指纹或面容后继续",
    login_again: "重新登录",
    retry: "重试",
    moved_title: `${deployment.appName} 已在另一个页面打开`,
    moved_text: "同一时间只能在一个页面中使用",
    moved_return: "在这里继续",
    start_failed_title: `${deployment.appName} 没能启动`,
    start_failed_text: "请检查网络和浏览器的存储空间",
  },
  pictures,
});
