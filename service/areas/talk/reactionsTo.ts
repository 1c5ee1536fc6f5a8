import type { BotLine } from "../../world/texts";
import type { LineIntents } from "./heard";
import { type ScoredMatch, toMatch } from "./matchSections";
import table from "./texts/reactions.txt?raw";

interface Reaction {
  line: BotLine;
  /** By intent of a message: how many of ten such messages the reaction fits. */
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

/** Groups reactions by how far they are from the best fit. All of a group count as equal, so that replies vary. */
const margins = [0.05, 0.15, 0.4];

/** Reactions with a smaller fit are not used. */
const minFit = 0.3;

/** Short reactions that fit any message with these intents, the best first. */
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
