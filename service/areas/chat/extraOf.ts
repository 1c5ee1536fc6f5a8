import type { ImContent } from "../../../wire/im";
import { parseFlatJson } from "../../world/parseFlatJson";

type Word = "type" | "icon" | "token" | "rid" | "groupId" | `answer${1 | 2 | 3 | 4}`;

/** The fields of a message's `extra`; none if the sender wrote no valid JSON. Numbers are read as text. */
export function extraOf({ extra = "null" }: ImContent): { [Name in Word]?: string } {
  try {
    return parseFlatJson(extra) as { [Name in Word]?: string };
  } catch {
    return {};
  }
}
