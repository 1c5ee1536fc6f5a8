import type { Content } from "../../../wire/im";
import { wordsIn } from "../../world/wordsIn";

type Word = "type" | "icon" | "token" | "rid" | "groupId" | `answer${1 | 2 | 3 | 4}`;

/** What a card says, whoever wrote it: a number may stand in place of a text. */
export function extraOf({ extra = "null" }: Content): { [Name in Word]?: string } {
  try {
    return wordsIn(extra) as { [Name in Word]?: string };
  } catch {
    return {};
  }
}
