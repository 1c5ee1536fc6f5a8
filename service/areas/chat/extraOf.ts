import type { ImContent } from "../../../wire/im";
import { parseFlatJson } from "../../world/parseFlatJson";

type Word = "type" | "icon" | "token" | "rid" | "groupId" | `answer${1 | 2 | 3 | 4}`;

/** What a card says, whoever wrote it: a number may stand in place of a text. */
export function extraOf({ extra = "null" }: ImContent): { [Name in Word]?: string } {
  try {
    return parseFlatJson(extra) as { [Name in Word]?: string };
  } catch {
    return {};
  }
}
