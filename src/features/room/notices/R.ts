/*
 * Holds the texts and pictures of the notices; %1 and %2 are filled in by position.
 */
import { Resources } from "../../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    room_get_pieces: "集齐一起冲鸭获得",
    room_open_boxs_get: "开启%1个%2! 获得",
    room_tab_item_package: "打赏",
    room_congratulations: "恭喜",
    with: "和",
  },
  pictures,
});
