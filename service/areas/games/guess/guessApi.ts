import type { GuessActionPath } from "../../../../wire/guess";
import { type ApiRequest, api } from "../../../server/api";
import { registerCommand } from "../../../server/control";
import { type Account, accounts } from "../../../world/accounts";
import { rateLimit } from "../../../world/rateLimit";
import { serialToNumber } from "../../../world/serials";
import { drawInRoom, submitRoomLine } from "../../room/chat";
import { rooms } from "../../room/rooms";
import { type Guess, requireGuessGame } from "./Guess";

const gameOf = (rid: number) => requireGuessGame(rooms.find(rid));

declare module "../../../server/control" {
  interface Commands {
    /** Lets a user without a client start, choose, draw, write or like. Returns the game's state and its word. */
    guess(args: {
      rid: number;
      uid?: number;
      act?: "start" | "choose" | "draw" | "write" | "like";
      text?: string;
    }): Guess["state"] & { name: string };
  }
}

registerCommand("guess", ({ rid, uid = 0, act, text = "" }) => {
  const game = gameOf(rid);
  const who = accounts.get(uid);
  if (who && act === "start") game.start(who);
  if (who && act === "like") game.like(who);
  if (who && act === "draw") drawInRoom(game.room, who, text);
  if (who && act === "write") submitRoomLine(game.room, who, text);
  if (who && act === "choose") {
    game.wordsFor(who, game.state.aid);
    game.choose(who, game.state.aid, game.state.offers[0] ?? 0);
  }
  return { ...game.state, name: game.word };
});

/** Limits likes, because each one is a chat message. */
const likes = rateLimit(20, 10_000, "点赞太快了，休息一下吧");

/** Handles a request that acts in the game. It counts once, even if repeated after a lost response. */
const act = <At extends GuessActionPath>(path: At, does: (game: Guess, asked: ApiRequest<Account, At>) => void) =>
  api(path, (asked) => asked.once(() => does(gameOf(asked.form.rid), asked)));

act("roomguess/start", (game, { me }) => game.start(me));
act("roomguess/end", (game, { me, form }) => game.stop(me, serialToNumber(form.aid)));
act("roomguess/choose", (game, { me, form }) => game.choose(me, serialToNumber(form.aid), form.wid));
act("roomguess/thumbsUp", (game, { me }) => {
  likes.take(me.uid);
  game.like(me);
});

api("roomguess/gettext", ({ me, form }) => gameOf(form.rid).wordsFor(me, serialToNumber(form.aid)));
