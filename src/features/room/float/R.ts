/*
 * Holds the texts and pictures for the small window and for leaving a room.
 */
import { Resources } from "../../../base/R";
import pictures from "./pictures.json";

export const R = new Resources({
  strings: {
    room_leave: "离开房间",
    room_back_to: "回到%1",
    room_leave_running_game: "当前正在游戏中，退出后只能通过好友跟房回到游戏，确认退出？",
  },
  pictures,
});
