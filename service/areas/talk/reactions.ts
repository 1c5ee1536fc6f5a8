import type { BotLine } from "../../world/texts";
import type { LineIntents } from "./heard";
import { type ScoredMatch, toMatch } from "./partsFor";
import table from "./texts/reactions.txt?raw";

interface Reaction {
  line: BotLine;
  /** How many of ten lines of each sort it fits. */
  reach: Map<string, number>;
}

const reactions = table
  .replace(/^\/\/.*\n/gm, "")
  .trim()
  .split("\n")
  .map((row): Reaction => {
    const [text = ""] = row.split(" ");
    const reach = [...row.matchAll(/ ([a-z]+) (\d+)/g)].map(([, sort = "", of10]) => [sort, Number(of10)] as const);
    return { line: { text, role: "", asks: "", card: "" }, reach: new Map(reach) };
  });

/** So near the best one others are as good: nobody says the same all the time. */
const margins = [0.05, 0.15, 0.4];

/** Whoever says little is seldom wrong. */
const atLeast = 0.3;

/** What may be said without having understood more than the sort of a line, the best first. */
export function reactionsTo(heard: LineIntents, isMourning: boolean): ScoredMatch[] {
  const rated = reactions
    .filter(({ reach }) => !isMourning || (reach.get("grief") ?? 0) > 5) // nobody jokes with whoever mourns
    .map(({ line, reach }) => ({
      line,
      fit: [...reach].reduce((sum, [sort, of10]) => sum + ((heard.get(sort) ?? 0) * of10) / 10, 0),
    }));
  const best = Math.max(...rated.map(({ fit }) => fit));
  let rest = rated;
  return margins.map((margin) => {
    const from = best - margin;
    const lines = rest.filter(({ fit }) => fit >= from).map(({ line }) => line);
    rest = rest.filter(({ fit }) => fit < from);
    return { ...toMatch({ name: "", isAnswer: false, examples: [], lines }), fit: atLeast + from / 2 };
  });
}
