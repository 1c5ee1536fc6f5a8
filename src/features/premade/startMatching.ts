import { Toast } from "../../kit/Toast";
import { stack } from "../../toolkit/stack";
import { tryMatch } from "./premadeApi";

/** Looks for players of a game, "1" or "2". Who has never said whom he looks for is asked first. */
export async function startMatching(category: string, isModify: boolean) {
  const answer = await tryMatch({ category, isModify });
  if (answer.is === "started") stack.push("/matching", { category });
  else if (answer.is === "game.require") stack.push("/matchConditions", { category, isModify });
  else Toast.show(answer.text);
}
