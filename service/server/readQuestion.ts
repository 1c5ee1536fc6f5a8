import type { Asks } from "../../wire/questions";
import { Refusal } from "../world/Refusal";

// whole modules: with `import: "questions"` the service's build fails on those that have none
const areas = import.meta.glob<{ questions?: () => Asks }>("../../wire/*.ts", { eager: true });
const declared = new Map(Object.values(areas).flatMap(({ questions }) => Object.entries(questions?.() ?? {})));

/** Reads what a path is declared with, whether it came in the address or the form. */
export function readQuestion(path: string, sent: Record<string, string>) {
  const read = Object.entries(declared.get(path) ?? {}).map(([name, field]) => {
    const isNeeded = typeof field === "function";
    const text = sent[name];
    const value = text === undefined ? undefined : (isNeeded ? field : field.maybe)(text);
    if (value === undefined && isNeeded) throw new Refusal("参数错误", { field: name });
    return [name, value] as const;
  });
  return Object.fromEntries(read.filter(([, value]) => value !== undefined));
}
