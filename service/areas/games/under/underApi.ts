import type { UnderActionPath } from "../../../../wire/under";
import { type ApiRequest, api } from "../../../server/api";
import { registerCommand } from "../../../server/control";
import { type Account, accounts } from "../../../world/accounts";
import { serialToNumber } from "../../../world/serials";
import { rooms } from "../../room/rooms";
import { requireUnderGame, type Under } from "./Under";

const gameOf = (rid: number) => requireUnderGame(rooms.find(rid));

declare module "../../../server/control" {
  interface Commands {
    /** Lets a user without a client start, pass on his turn or vote for a seat. Returns the game's state. */
    under(args: { rid: number; uid?: number; act?: "start" | "pass" | "vote"; position?: number }): Under["state"];
  }
}

registerCommand("under", ({ rid, uid = 0, act, position = 0 }) => {
  const game = gameOf(rid);
  if (act) game[act](accounts.find(uid), position);
  return game.state;
});

/** Handles a request that acts in the game. It counts once, even if repeated after a lost response. */
const act = <At extends UnderActionPath>(path: At, does: (game: Under, asked: ApiRequest<Account, At>) => void) =>
  api(path, (asked) => asked.once(() => does(gameOf(asked.form.rid), asked)));

act("roomunder/setState", (game, { me, form: { state } }) => {
  if (state === "send") game.start(me);
  else if (state === "vote") game.openVote(me);
  else game.closeVote(me);
});
act("roomunder/pass", (game, { me }) => game.pass(me));
act("roomunder/end", (game, { me, form }) => game.stop(me, serialToNumber(form.aid)));
act("roomunder/setadmin", (game, { me, form }) => game.setAdmin(me, form.position));
act("roomunder/change", (game, { me, form }) => game.setMode(me, form.fun_mode));
act("roomunder/setVote", (game, { me, form }) => game.vote(me, form.position));

api("roomunder/getText", ({ me, form }) => gameOf(form.rid).wordOf(me.uid, serialToNumber(form.aid)));
