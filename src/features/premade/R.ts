/*
 * Gathers the texts and pictures of the premade pages in one object, which components ask for a
 * text by its key with `R.string` and for a picture by its file name with `R.imagePath`.
 */
import { Resources } from "../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    premade_select_game: "选择游戏：",
    premade_big_area: "大区",
    premade_preference: "偏好",
    premade_start_matching: "开始匹配",
    premade_start_recruit: "发起征召",
    select_condition_cant_be_null: "选择条件不能为空",
    recruit_has_starting: "征召已经开始",
    recruit_num: "征召人数",
    premade_is_matching: "正在匹配中",
    premade_has_matched: "已匹配",
    premade_people: "人",
    premade_nobody: "暂时没有合适的队友，稍后再来试试",
    premade_close: "停止匹配",
    cant_find_partner_try_these: "找不到合适的队友？尝试一下这些玩法吧：",
    premade_order_hall: "点单厅",
    voice_game_manito_accompany_you: "声优游戏大神陪打陪聊",
    premade_team_hall: "开黑厅",
    manito_premade_team: "优质大神带队开黑",
  },
  pictures,
});
