import { DataRepository } from "../base/session/DataRepository";

let answer: ReturnType<typeof DataRepository.sync> | undefined;

/** Loads the account of a user who is already logged in, with all fields that the start needs, in one request. */
export function loadAccountAtStart() {
  answer ??= DataRepository.sync("money", "safemobile");
  return answer;
}
