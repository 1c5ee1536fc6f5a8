import { when } from "mobx";
import { eventCenter } from "../../base/events";
import { ConfirmDialog } from "../../kit/dialogs/ConfirmDialog";
import { R } from "./R";

let current = new AbortController();

/** Once the user is free, asks him to join a friend who waits in a game. Dropped if the friend leaves or another one waits. */
export function offerGameWhenFree(game: string, isFree: () => boolean, accept: () => void) {
  current.abort();
  current = new AbortController();
  const life = current.signal;
  const handleMessage = ({ name }: { name: unknown }) => name === "game.logout" && current.abort();
  eventCenter.addListener("Websocket.Event.Message", handleMessage, life);
  eventCenter.addListener("event.logout", () => current.abort(), life);
  const [text, positive] = [R.string("duel_still_waits", game), R.string("duel_go_now")];
  const ask = async () => (await ConfirmDialog.show({ text, positive, life })) && accept();
  when(isFree, ask, { signal: life });
}
