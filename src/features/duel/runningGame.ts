import { clock } from "../../base/clock";
import { Config, setting } from "../../base/phone/Config";
import { fromJson, toInt, toObject, toText } from "../../base/read";
import type { LobbyInvitation } from "./GameController";

const note = setting("duel.running", { of: "account", secret: true });

/** The longest duration of a game, in milliseconds. An older game is over, and is not opened again. */
const maxDuration = 3600_000;

/** The user's running game, stored on the phone: after a reload the service does not announce it again. */
export const runningGame = {
  /** Whether the open page shows the result of a finished game, so that the next game may take its place. */
  isOver: false,
  get(): LobbyInvitation | undefined {
    const { at, gid, to, token, name, isActive, isInvite } = toObject(fromJson(Config.get(note, "")));
    if (!clock.isNear(toInt(at), maxDuration)) return undefined;
    const sides = { isActive: isActive === true, isInvite: isInvite === true };
    return { gid: toInt(gid), to: toInt(to), token: toText(token), name: toText(name), ...sides };
  },
  /** Stores the game until `life`, that of its page, ends. */
  keep(game: LobbyInvitation, life: AbortSignal) {
    Config.set(note, JSON.stringify({ ...game, at: clock.now }));
    const leave = () => {
      runningGame.forget();
      runningGame.isOver = false;
    };
    life.addEventListener("abort", leave, { once: true });
  },
  end() {
    runningGame.forget();
    runningGame.isOver = true;
  },
  forget: () => Config.delete(note),
};
