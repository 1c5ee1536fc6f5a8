import type { UnderAct } from "../../../../wire/under";
import { api } from "../../../server/api";
import { command } from "../../../server/control";
import { type Account, accounts } from "../../../world/accounts";
import { Refusal } from "../../../world/Refusal";
import { rooms } from "../../room/rooms";
import { type Under, underIn } from "./Under";

const gameOf = (rid: unknown) => underIn(rooms.find(rid));

declare module "../../../server/control" {
  interface Commands {
    /** Somebody without a phone passes on, or votes for a seat. Gives what the game knows then. */
    under(args: { rid: number; uid?: number; act?: "start" | "pass" | "vote"; position?: number }): Under["state"];
  }
}

command("under", ({ rid, uid = 0, act, position = 0 }) => {
  const game = gameOf(rid);
  if (act) game[act](accounts.find(uid), position);
  return game.state;
});

/** Whoever has not heard the answer asks again. It counts once. */
const act = (path: UnderAct, does: (game: Under, me: Account, form: Record<string, string>) => void) =>
  api(path, ({ me, form, once }) => once(() => does(gameOf(form.rid), me, form)));

act("roomunder/setState", (game, me, { state }) => {
  if (state === "send") game.start(me);
  else if (state === "vote") game.openVote(me);
  else if (state === "result") game.closeVote(me);
  else throw new Refusal("不支持的操作");
});
act("roomunder/pass", (game, me) => game.pass(me));
act("roomunder/end", (game, me, { aid }) => game.stop(me, Number(aid)));
act("roomunder/setadmin", (game, me, { position }) => game.setAdmin(me, Number(position)));
act("roomunder/change", (game, me, { fun_mode }) => game.setMode(me, fun_mode === "1"));
act("roomunder/setVote", (game, me, { position }) => game.vote(me, Number(position)));

api("roomunder/getText", ({ me, form }) => gameOf(form.rid).wordOf(me.uid, Number(form.aid)));
