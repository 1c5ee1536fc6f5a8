import { Resources } from "../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    premade_select_game: "选择游戏：",
    premade_big_area: "大区",
    premade_preference: "偏好",
    premade_start_matching: "开始匹配",
    select_condition_cant_be_null: "选择条件不能为空",
    premade_is_matching: "正在匹配中",
    premade_has_matched: "已匹配 %1 人",
    premade_nobody: "暂时没有合适的队友，稍后再来试试",
    premade_close: "停止匹配",
  },
  pictures,
});
