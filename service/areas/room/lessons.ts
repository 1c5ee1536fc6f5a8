import { isReal } from "../../world/accounts";

const taught = new Set<string>();

/** Whether somebody real still has to learn a game from the others at his table. They tell him once. */
export function needsLesson(game: string, uid: number) {
  const lesson = `${game} ${uid}`;
  if (taught.has(lesson) || !isReal(uid)) return false;
  taught.add(lesson);
  return true;
}
