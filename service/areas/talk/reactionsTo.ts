import type { BotLine } from "../../world/texts";
import type { LineIntents } from "./heard";
import { type ScoredMatch, toMatch } from "./matchSections";
import table from "./texts/reactions.txt?raw";

interface Reaction {
  line: BotLine;
  /** For each kind of message: how many of ten it fits. */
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

/** Limits of three groups by distance from the best fit. Reactions of a group count as equal, so that people vary them. */
const margins = [0.05, 0.15, 0.4];

/** The minimum fit of a reaction. Not 0, as such short replies are seldom wrong. */
const minFit = 0.3;

/** Short reactions, the best first, for which only the kind of a message must be understood. */
export function reactionsTo(heard: LineIntents, isMourning: boolean): ScoredMatch[] {
  const rated = reactions
    .filter(({ reach }) => !isMourning || (reach.get("grief") ?? 0) > 5) // no jokes with a user who mourns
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
    return { ...toMatch({ name: "", isAnswer: false, examples: [], lines }), fit: minFit + from / 2 };
  });
}
