/*
 * Joins the parts of the guessing game under three exports: `open` makes the model for a room,
 * `View` shows that model's stage and players, and `Line` shows a chat message.
 */
import { observer } from "mobx-react-lite";
import type { ChatRoomData } from "../../session/ChatRoomData";
import { GuessGame } from "./GuessGame";
import { GuessPlayerList } from "./players/GuessPlayerList";
import { Stage } from "./stage/Stage";

export { GuessMsg as Line } from "./GuessMsg";

export const open = (room: ChatRoomData, life: AbortSignal) => new GuessGame(room, life);

export const View = observer(function GuessTable({ model }: { model: GuessGame }) {
  return (
    <>
      <Stage model={model} />
      <GuessPlayerList model={model} />
    </>
  );
});
