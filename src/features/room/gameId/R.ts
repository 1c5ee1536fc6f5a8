/*
 * Holds the texts for entering a game id. `%1` takes the game's name.
 */
import { Resources } from "../../../base/R";

export const R = new Resources({
  strings: {
    room_operate_options: "操作选项",
    room_input_gameid: "请输入你的游戏ID",
    room_modify_some_gameid: "修改%1游戏ID",
    room_area_service: "区服",
    submit: "提交",
  },
});
