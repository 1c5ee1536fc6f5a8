import { seededRandom } from "../../../../world/seededRandom";
import type { SlotValues } from "../../../../world/texts";
import type { Wolf } from "../Wolf";
import { claimantsIn } from "./suspicions";

const luck = seededRandom("wolf today");

/** Living players who have written in the chat since dawn. Others can only agree with these. */
export function speakersOf({ room: { lines }, living, state }: Wolf): number[] {
  const dawn = lines.findLastIndex(({ user, content }) => !user && content.startsWith("天亮了"));
  const heard = new Set(lines.slice(dawn + 1).map(({ user }) => Number(user?.id)));
  return living.filter((seat) => heard.has(state.players[seat] ?? 0));
}

/** Slot values for small talk: seat numbers, and "" or undefined to allow or exclude a text. */
export function smallTalkSlotsFor(wolf: Wolf, seat: number): SlotValues {
  const { state, living } = wolf;
  const { said, ballots, count, equals, fallen, next } = state;
  const others = living.filter((one) => one !== seat);
  const spoken = speakersOf(wolf).filter((one) => one !== seat);
  const when = (isSo: boolean) => (isSo ? "" : undefined);
  const yesterday = ballots.findLast(({ day }) => day === count - 1)?.votes;
  const isSeerKnown = claimantsIn(said).length > 0;
  return {
    人: others.length ? `${luck.pickFrom(others) + 1}号` : undefined,
    前: spoken.length ? `${luck.pickFrom(spoken) + 1}号` : undefined,
    听: when(spoken.length > 2),
    后: when(next.length > 0),
    弃: when(yesterday !== undefined && others.some((one) => !yesterday.some(([voter]) => voter === one))),
    安: when(!fallen.length && !equals.length),
    带: when(isSeerKnown),
    缺: when(!isSeerKnown),
  };
}
