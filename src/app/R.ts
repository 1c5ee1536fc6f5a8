import { Resources } from "../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    tab_home: "广场",
    tab_message: "消息",
    tab_discovery: "发现",
    tab_mine: "我的",
    moved_title: "Quorin 已在另一个页面打开",
    moved_text: "同一时间只能在一个页面中使用",
    moved_return: "在这里继续",
  },
  pictures,
});
