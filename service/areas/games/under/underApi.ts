import { api } from "../../../server/api";
import { command } from "../../../server/control";
import { accounts } from "../../../world/accounts";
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

api("roomunder/setState", ({ me, form }) => {
  const game = gameOf(form.rid);
  if (form.state === "send") game.start(me);
  else if (form.state === "vote") game.openVote(me);
  else if (form.state === "result") game.closeVote(me);
  else throw new Refusal("不支持的操作");
});
api("roomunder/pass", ({ me, form }) => gameOf(form.rid).pass(me));
api("roomunder/end", ({ me, form }) => gameOf(form.rid).stop(me, Number(form.aid)));
api("roomunder/setadmin", ({ me, form }) => gameOf(form.rid).setAdmin(me, Number(form.position)));
api("roomunder/change", ({ me, form }) => gameOf(form.rid).setMode(me, form.fun_mode === "1"));
api("roomunder/setVote", ({ me, form, once }) => once(() => gameOf(form.rid).vote(me, Number(form.position))));
api("roomunder/getText", ({ me, form }) => gameOf(form.rid).wordOf(me.uid, Number(form.aid)));
