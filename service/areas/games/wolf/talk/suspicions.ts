import type { WolfRole } from "../../../../../wire/wolf";
import type { WolfVotes } from "../state";
import { type Claim, contradictions } from "./claims";

/** What one player has to go by. */
export interface WolfKnowledge {
  said: readonly Claim[];
  ballots: readonly { day: number; votes: WolfVotes }[];
  /** What he knows for sure of others, and of himself. */
  known: ReadonlyMap<number, "wolf" | "good">;
  /** Who surely is the seer: he himself, or one who said so and was killed for it. */
  seer?: number | undefined;
}

/** Who says that this is his role. */
export const claimantsIn = (said: readonly Claim[], role: WolfRole = "seer") => [
  ...new Set(said.filter(({ by, about, is }) => by === about && is === role).map(({ by }) => by)),
];
/** There is one of each at most. */
export const soleRoles = ["seer", "witch", "guard", "hunter"] as const;

/** Who says that he has one of the other sole roles. True: nobody else says so. */
const soleClaims = (said: readonly Claim[]) => {
  const lists = soleRoles.slice(1).map((role) => claimantsIn(said, role));
  return new Map(lists.flatMap((list) => list.map((seat) => [seat, list.length === 1] as const)));
};

/** A seer who was killed for it: wolves kill no wolf. */
export const seerAmong = (said: readonly Claim[], innocent: readonly number[]) =>
  claimantsIn(said).find((seat) => innocent.includes(seat));

/** Those who say that they are the seer and have not been caught in a lie. */
export function seersFor({ said, known, seer }: WolfKnowledge): number[] {
  if (seer !== undefined) return [seer];
  const liars = new Set(contradictions(said).map(({ by }) => by));
  const isFalse = ({ about, is }: Claim) => known.has(about) && (is === "wolf") !== (known.get(about) === "wolf");
  for (const claim of said) if (claim.about !== claim.by && isFalse(claim)) liars.add(claim.by);
  return claimantsIn(said).filter((seat) => !liars.has(seat) && known.get(seat) !== "wolf");
}

/** How much each of these players looks like a wolf to him: what he heard, who was voted for, and what he knows. */
export function wolfSuspicions(view: WolfKnowledge, seats: readonly number[]): Map<number, number> {
  const { said, ballots, known } = view;
  const seers = seersFor(view);
  const claimants = new Set(claimantsIn(said));
  const uncontested = soleClaims(said);
  const caught = new Set(contradictions(said).map(({ by }) => by));
  /** How much it counts what somebody says of others. */
  const wordOf = (seat: number) => {
    if (seers.includes(seat)) return 5 / seers.length;
    if (claimants.has(seat) || known.get(seat) === "wolf") return 0;
    return uncontested.get(seat) ? 2 : 0.6;
  };
  /** Of several who say that they are the seer all but one lie. */
  const weighSeer = (seat: number) => {
    if (!claimants.has(seat)) return 0;
    if (!seers.includes(seat)) return 4;
    return seers.length > 1 ? 0 : -4;
  };
  const weigh = (seat: number) => {
    if (known.has(seat)) return known.get(seat) === "wolf" ? 20 : -20;
    let weight = weighSeer(seat) + (caught.has(seat) ? 5 : 0);
    if (uncontested.has(seat)) weight += uncontested.get(seat) ? -2 : 1;
    for (const { by, about, is } of said) {
      if (about === seat && by !== seat) weight += is === "wolf" ? wordOf(by) : -wordOf(by);
    }
    const trusted = seers.length === 1 ? seers[0] : -1;
    for (const { votes } of ballots) if (votes.some(([voter, target]) => voter === seat && target === trusted)) weight += 1.5;
    return weight;
  };
  return new Map(seats.map((seat) => [seat, weigh(seat)]));
}

/** Who looks most like a wolf comes first. */
export const likeliestWolves = (view: WolfKnowledge, seats: readonly number[]) =>
  [...wolfSuspicions(view, seats)].sort(([, one], [, other]) => other - one);
