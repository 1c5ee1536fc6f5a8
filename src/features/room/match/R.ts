/*
 * Holds the texts and pictures for couples. `room_match_levels` needs four titles, one for each
 * look from 0 to 3.
 */
import { Resources } from "../../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    room_congratulations: "恭喜",
    with: "和",
    room_user_in_friends_room: "在%1相亲厅中%2",
    room_heart_value: "心动值",
  },
  arrays: {
    room_match_levels: ["怦然心动", "情投意合", "两情相悦", "天生一对"],
  },
  pictures,
});
