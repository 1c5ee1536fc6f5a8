import { isSimulated } from "../../../world/accounts";
import { now } from "../../../world/clock";
import { changeRoom } from "../../room/changeRoom";
import type { Juben } from "./Juben";
import type { CastMember } from "./state";

/** Until when the simulated players stay silent, so that others can read the last text. */
const pauses = new WeakMap<Juben, number>();

const isReading = (game: Juben) => now() < (pauses.get(game) ?? 0);
const hasMore = (game: Juben, part: CastMember) => (part.said ?? 0) < game.sayingsOf(part).length;

/** Whether a simulated player has said all that he has to say in this step, and the others have read it. */
export const hasFinishedTalking = (game: Juben, part: CastMember) => !hasMore(game, part) && !isReading(game);

/** Lets a simulated player say his next text. The one who has said least comes first. */
export function talkInJuben(game: Juben, part: CastMember, isAwaited: boolean) {
  if (!hasMore(game, part) || isReading(game)) return;
  const others = game.state.parts.filter((one) => isSimulated(one.uid) && game.isHere(one.position) && hasMore(game, one));
  const least = Math.min(...others.map(({ said = 0 }) => said));
  if (others.find(({ said = 0 }) => said === least) !== part) return;
  const { length } = game.sayingsOf(part)[least] ?? "";
  pauses.set(game, now() + (isAwaited ? 1500 : 2500) + length * (isAwaited ? 40 : 120));
  changeRoom(game.room, () => void (part.said = least + 1));
}
