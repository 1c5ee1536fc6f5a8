import type { Votes } from "../state";
import { type Claim, contradictions } from "./claims";

/** What one player has to go by. */
export interface View {
  said: readonly Claim[];
  ballots: readonly { day: number; votes: Votes }[];
  /** What he knows for sure of others, and of himself. */
  known: ReadonlyMap<number, "wolf" | "good">;
}

/** Those who say that they are the seer and have not been caught in a lie. */
export function seersFor({ said, known }: View): number[] {
  const liars = new Set(contradictions(said).map(({ by }) => by));
  const isFalse = ({ about, is }: Claim) => known.has(about) && (is === "wolf") !== (known.get(about) === "wolf");
  for (const claim of said) if (claim.about !== claim.by && isFalse(claim)) liars.add(claim.by);
  const claimed = said.filter(({ by, about, is }) => by === about && is === "seer").map(({ by }) => by);
  return [...new Set(claimed)].filter((seat) => !liars.has(seat) && known.get(seat) !== "wolf");
}

/** How much each of these players looks like a wolf to him: what he heard, who was voted for, and what he knows. */
export function suspicions(view: View, seats: readonly number[]): Map<number, number> {
  const { said, ballots, known } = view;
  const seers = seersFor(view);
  const trust = seers.length ? 1 / seers.length : 0;
  const claimants = new Set(said.filter(({ by, about, is }) => by === about && is === "seer").map(({ by }) => by));
  const caught = new Set(contradictions(said).map(({ by }) => by));
  const weigh = (seat: number) => {
    if (known.has(seat)) return known.get(seat) === "wolf" ? 20 : -20;
    let weight = caught.has(seat) ? 5 : 0;
    if (claimants.has(seat)) weight += seers.includes(seat) ? (seers.length > 1 ? 1 : -4) : 4;
    for (const { by, about, is } of said) {
      if (about !== seat || by === seat) continue;
      const counts = seers.includes(by) ? trust * 5 : claimants.has(by) || known.get(by) === "wolf" ? 0 : 0.6;
      weight += is === "wolf" ? counts : -counts;
    }
    const trusted = seers.length === 1 ? seers[0] : -1;
    for (const { votes } of ballots) if (votes.some(([voter, target]) => voter === seat && target === trusted)) weight += 1.5;
    return weight;
  };
  return new Map(seats.map((seat) => [seat, weigh(seat)]));
}
