import type { WolfRole } from "../../../../../wire/wolf";
import type { WolfVotes } from "../state";
import { type Claim, contradictions } from "./claims";

/** What a player knows when he judges who is a wolf. */
export interface WolfKnowledge {
  said: readonly Claim[];
  ballots: readonly { day: number; votes: WolfVotes }[];
  /** The sides that the player knows for certain, by seat. Includes his own. */
  known: ReadonlyMap<number, "wolf" | "good">;
  /** The certain seer: the player himself, or one who said so and died alone in a night. */
  seer?: number | undefined;
}

/** Players who claim to have this role. */
export const claimantsIn = (said: readonly Claim[], role: WolfRole = "seer") => [
  ...new Set(said.filter(({ by, about, is }) => by === about && is === role).map(({ by }) => by)),
];
/** Roles that at most one player has. */
export const soleRoles = ["seer", "witch", "guard", "hunter"] as const;

/** Players who claim a sole role other than the seer's. True if nobody else claims it. */
const soleClaims = (said: readonly Claim[]) => {
  const lists = soleRoles.slice(1).map((role) => claimantsIn(said, role));
  return new Map(lists.flatMap((list) => list.map((seat) => [seat, list.length === 1] as const)));
};

/** The player who claims to be the seer and died alone in a night, which counts as proof. */
export const provenSeer = (said: readonly Claim[], innocent: readonly number[]) =>
  claimantsIn(said).find((seat) => innocent.includes(seat));

/** Players who claim to be the seer and have not been caught in a lie. */
export function credibleSeers({ said, known, seer }: WolfKnowledge): number[] {
  if (seer !== undefined) return [seer];
  const liars = new Set(contradictions(said).map(({ by }) => by));
  const isFalse = ({ about, is }: Claim) => known.has(about) && (is === "wolf") !== (known.get(about) === "wolf");
  for (const claim of said) if (claim.about !== claim.by && isFalse(claim)) liars.add(claim.by);
  return claimantsIn(said).filter((seat) => !liars.has(seat) && known.get(seat) !== "wolf");
}

/** How much each of these players looks like a wolf, judged by claims, votes and what the player knows. */
export function wolfSuspicions(view: WolfKnowledge, seats: readonly number[]): Map<number, number> {
  const { said, ballots, known } = view;
  const seers = credibleSeers(view);
  const claimants = new Set(claimantsIn(said));
  const uncontested = soleClaims(said);
  const caught = new Set(contradictions(said).map(({ by }) => by));
  /** How much a player's claims about others count. */
  const wordOf = (seat: number) => {
    if (seers.includes(seat)) return 5 / seers.length;
    if (claimants.has(seat) || known.get(seat) === "wolf") return 0;
    return uncontested.get(seat) ? 2 : 0.6;
  };
  /** The weight of a claim to be the seer. If there are several, all but one lie. */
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

/** These players with their weights, the likeliest wolf first. */
export const likeliestWolves = (view: WolfKnowledge, seats: readonly number[]) =>
  [...wolfSuspicions(view, seats)].sort(([, one], [, other]) => other - one);
