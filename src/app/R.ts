import { Resources } from "../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: { tab_home: "广场", tab_message: "消息", tab_discovery: "发现", tab_mine: "我的" },
  pictures,
});
