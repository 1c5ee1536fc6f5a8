import { type Account, isReal, isSimulated } from "../../../world/accounts";
import { chance } from "../../../world/chance";
import { now } from "../../../world/clock";
import { speak } from "../../room/speak";
import type { Juben } from "./Juben";
import type { Role } from "./script";
import type { Part } from "./state";

const luck = chance("juben talk");

/** Until when the others read, and the last line of a real player that was answered. */
const floors = new WeakMap<Juben, { until: number; answered: number }>();

const linesIn = ({ state: { phase } }: Juben, { talk }: Role) =>
  phase === "selfIntroduction" ? talk.介 : phase === "meeting" ? talk.桌 : [];

/** They introduce themselves and speak at the round table, one after the other, and answer who names them there. */
export function talk(game: Juben, who: Account, part: Part) {
  const { parts } = game.state;
  const role = game.script.roles[parts.indexOf(part)] as Role;
  const lines = linesIn(game, role);
  const floor = floors.get(game) ?? { until: 0, answered: 0 };
  floors.set(game, floor);
  if (!lines.length || now() < floor.until) return;
  const say = (text = "") => {
    floor.until = now() + 2500 + text.length * 120;
    speak(game.room, who, text);
  };
  const heard = game.room.lines.findLast(({ user }) => user && isReal(Number(user.id)));
  const isNamed = heard && (heard.content.includes(role.name) || heard.content.includes(who.name));
  if (isNamed && heard.messageId > floor.answered && game.state.phase === "meeting") {
    floor.answered = heard.messageId;
    return say(luck.of(role.talk.答));
  }
  const said = part.said ?? 0;
  const isTurn = parts.every((other) => !isSimulated(other.uid) || !game.isHere(other.position) || said <= (other.said ?? 0));
  if (said >= lines.length || !isTurn) return;
  part.said = said + 1;
  say(lines[said]);
}

/** Nobody is done with a step before he has had his say. */
export const hasSpoken = (game: Juben, part: Part) =>
  (part.said ?? 0) >= linesIn(game, game.script.roles[game.state.parts.indexOf(part)] as Role).length;
