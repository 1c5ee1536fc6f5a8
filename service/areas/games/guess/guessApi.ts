import { api } from "../../../server/api";
import { command } from "../../../server/control";
import { accounts } from "../../../world/accounts";
import { draw, write } from "../../room/chat";
import { rooms } from "../../room/rooms";
import { type Guess, guessIn } from "./Guess";

const gameOf = (rid: unknown) => guessIn(rooms.find(rid));

declare module "../../../server/control" {
  interface Commands {
    /** Somebody without a phone starts, chooses, draws, writes or likes. Gives what the game knows then, and its word. */
    guess(args: {
      rid: number;
      uid?: number;
      act?: "start" | "choose" | "draw" | "write" | "like";
      text?: string;
    }): Guess["state"] & { name: string };
  }
}

command("guess", ({ rid, uid = 0, act, text = "" }) => {
  const game = gameOf(rid);
  const who = accounts.get(uid);
  if (who && act === "start") game.start(who);
  if (who && act === "like") game.like(who);
  if (who && act === "draw") draw(game.room, who, text);
  if (who && act === "write") write(game.room, who, text);
  if (who && act === "choose") {
    game.wordsFor(who, game.state.aid);
    game.choose(who, game.state.aid, game.state.offers[0] ?? 0);
  }
  return { ...game.state, name: game.word };
});

api("roomguess/start", ({ me, form }) => gameOf(form.rid).start(me));
api("roomguess/end", ({ me, form }) => gameOf(form.rid).stop(me, Number(form.aid)));
api("roomguess/gettext", ({ me, form }) => gameOf(form.rid).wordsFor(me, Number(form.aid)));
api("roomguess/choose", ({ me, form }) => gameOf(form.rid).choose(me, Number(form.aid), Number(form.wid)));
api("roomguess/thumbsUp", ({ me, form }) => gameOf(form.rid).like(me));
