import { DataRepository } from "../base/session/DataRepository";

let answer: ReturnType<typeof DataRepository.sync> | undefined;

/** Whoever was logged in already, with all that a start wants to know of him: it comes with one answer. */
export function accountAtStart() {
  answer ??= DataRepository.sync("money", "safemobile");
  return answer;
}
