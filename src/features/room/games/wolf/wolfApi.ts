import type { Serial } from "../../../../../wire/requestSchema";
import type { WolfActionPath } from "../../../../../wire/wolf";
import { supportsIdempotency } from "../../../../base/deployment";
import { toInt, toObject } from "../../../../base/read";
import { ask } from "../../../../base/requests/ask";
import { askWithRetry } from "../../../../base/requests/askIdempotent";
import type { FormOf } from "../../../../base/requests/RequestOptions";
import { isOutcomeUnknown } from "../../../../base/requests/XhrError";
import { loginLife } from "../../../../base/session/loginLife";
import { sleep } from "../../../../toolkit/timers";
import { toRole } from "./roles";

/** Each tap gets a new request id, since a player may make the same choice again. */
const send = <At extends WolfActionPath>(path: At, form: FormOf<At>) => askWithRetry(path, form);

/** Repeats a choice whose response was lost, as its dialog has closed. Only if the service detects repeated requests. */
async function insist<Answer>(choose: () => Promise<Answer>): Promise<Answer> {
  const login = loginLife();
  for (let left = supportsIdempotency ? 8 : 0; ; left--) {
    try {
      return await choose();
    } catch (error) {
      if (!left || !isOutcomeUnknown(error)) throw error;
      await sleep(1000, login);
    }
  }
}

/** Sends a choice with an id of its own, since the same may be chosen again in the next round or game. */
function decide<At extends WolfActionPath>(path: At, form: FormOf<At>) {
  const choice = crypto.randomUUID();
  return insist(() => askWithRetry(path, form, undefined, choice));
}

/** Requests of players in the running game. `cuid`: the target, `count`: the day. Rejects with the text to show. */
export const wolfApi = {
  setMode: (rid: number, m: number) => askWithRetry("roomwolf/setMode", { rid, m }, { v: 2 }),
  start: (rid: number) => send("roomwolf/start", { rid }),
  end: (rid: number, aid: Serial) => send("roomwolf/end", { rid, aid: aid || "0" }),
  pass: (rid: number) => send("roomwolf/pass", { rid }),
  explode: (rid: number) => send("roomwolf/wolfExplode", { rid }),
  vote: (rid: number, cuid: number, count: number) => decide("roomwolf/vote", { rid, cuid, isVote: true, count }),
  guard: (rid: number, cuid: number, count: number) => decide("roomwolf/guardRole", { rid, cuid, count }),
  kill: (rid: number, cuid: number, isKill: boolean, count: number) => send("roomwolf/wolfKill", { rid, cuid, isKill, count }),
  antidote: (rid: number, cuid: number) => decide("roomwolf/antidote", { rid, cuid }),
  poison: (rid: number, cuid: number) => decide("roomwolf/poison", { rid, cuid }),
  shoot: (rid: number, cuid: number) => decide("roomwolf/gun", { rid, cuid }),
};

export const loadSeenRole = async (rid: number, cuid: number) =>
  readSeenRole(toObject(await insist(() => ask("roomwolf/seerRole", { form: { rid, cuid } }))).role);

export function readSeenRole(seen: unknown) {
  const { position, role } = toObject(seen);
  return seen ? { position: toInt(position), role: toRole(role) } : undefined;
}
export type SeenRole = NonNullable<ReturnType<typeof readSeenRole>>;
