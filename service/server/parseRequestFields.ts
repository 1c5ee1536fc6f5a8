import { flag, id, number, type RequestSchema, serial } from "../../wire/requestSchema";
import { Refusal } from "../world/Refusal";
import { isContractOnly } from "./plain";

// imports whole modules, because `import: "questions"` fails for a module without that export
const areas = import.meta.glob<{ questions?: () => RequestSchema }>("../../wire/*.ts", { eager: true });
const declared = new Map(Object.values(areas).flatMap(({ questions }) => Object.entries(questions?.() ?? {})));

const numbers: unknown[] = [number, id, serial, flag];

/** Parses the declared fields of a request, from its query or form. */
export function parseRequestFields(path: string, sent: Record<string, string>) {
  const read = Object.entries(declared.get(path) ?? {}).map(([name, field]) => {
    const isNeeded = typeof field === "function";
    const reader = isNeeded ? field : field.maybe;
    const text = sent[name];
    const value = text === undefined ? undefined : reader(text);
    const isEmpty = isContractOnly && text === "" && numbers.includes(reader); // many services refuse an empty string in place of a number
    if ((value === undefined && isNeeded) || isEmpty) throw new Refusal("请求有误，请重新打开页面后再试", { field: name });
    return [name, value] as const;
  });
  return Object.fromEntries(read.filter(([, value]) => value !== undefined));
}
