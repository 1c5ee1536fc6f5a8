/*
 * Holds the message for a user who may not enter rooms.
 */
import { Resources } from "../../../base/R";

export const R = new Resources({
  strings: { room_cant_join_chat_room: "你暂时无法进入聊天室" },
});
