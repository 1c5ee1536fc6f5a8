import { deployment } from "../../../base/deployment";
import { R } from "../R";

const { withUnder: under, withGuess: guess, withWolf: wolf } = deployment;
const offered: Record<string, boolean> = { under, guess, wolf };

/** The kinds of rooms that a user can open. */
export const roomKinds = [
  { type: "chook", label: R.string("room_game_chook"), picture: R.imagePath("room_tag_chook.png") },
  { type: "king", label: R.string("room_game_king"), picture: R.imagePath("room_tag_king.png") },
  { type: "game", label: R.string("room_game_game"), picture: R.imagePath("room_tag_game.png") },
  { type: "chat", label: R.string("room_game_chat"), picture: R.imagePath("room_tag_chat.png") },
  { type: "friends", label: R.string("room_game_friends"), picture: R.imagePath("room_tag_friends.png") },
  { type: "under", label: R.string("room_game_under"), picture: R.imagePath("room_tag_under.png") },
  { type: "guess", label: R.string("room_game_guess"), picture: R.imagePath("room_tag_guess.png") },
  { type: "wolf", label: R.string("room_game_wolf"), picture: R.imagePath("room_tag_wolf.png") },
].filter(({ type }) => offered[type] ?? true);
export type RoomKind = (typeof roomKinds)[number];
