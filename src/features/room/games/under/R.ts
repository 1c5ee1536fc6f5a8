/*
 * Gives the undercover game its own strings and pictures, both looked up through one `R`.
 */
import { Resources } from "../../../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    room_under: "卧底",
    room_civilian: "平民",
    room_under_words: "卧底词",
    room_civilian_words: "平民词",
    room_num_of_player: "%1号玩家",
    room_some_num: "%1号",
    room_under_won: "胜利",
    room_under_lost: "失败",
  },
  pictures,
});
