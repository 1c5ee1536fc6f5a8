import { toMap } from "../../../../../base/read";
import type { Entry } from "../../../../../toolkit/PageStack";
import { stack } from "../../../../../toolkit/stack";
import type { ChatRoomData } from "../../../session/ChatRoomData";
import { readEnd, readVote } from "./readResult";

/** Shows how a vote and a game ended, until the next result, the next game or a tap beside it. */
export function open({ events, positions }: ChatRoomData, life: AbortSignal) {
  let shown: Pick<Entry, "close"> | undefined;
  const close = () => shown?.close();

  const hear = ({ op, data }: Record<string, unknown>) => {
    const told = toMap(data);
    if (op === "game.under.send" || op === "game.under.ready") close();
    if (op === "game.under.continue") {
      const vote = readVote(told, positions);
      if (!vote) return;
      close();
      shown = stack.open("/under/vote", vote);
    }
    if (op === "game.under.end") {
      close();
      shown = stack.open("/under/result", readEnd(told, positions));
    }
  };
  events.addListener("room.game.under", hear, life);
  life.addEventListener("abort", close, { once: true });
  return {};
}

/** The results are dialogs, so that the way back closes them. */
export const View = () => null;
