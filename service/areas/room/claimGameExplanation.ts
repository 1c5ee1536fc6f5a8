import { isReal } from "../../world/accounts";

const taught = new Set<string>();

/** Whether the other players should explain the game to a real user. True only the first time. */
export function claimGameExplanation(game: string, uid: number) {
  const lesson = `${game} ${uid}`;
  if (taught.has(lesson) || !isReal(uid)) return false;
  taught.add(lesson);
  return true;
}
