import { countCharacters } from "../../../wire/truncateText";
import { accountRelations } from "../../world/accountRelations";
import type { Account } from "../../world/accounts";
import { now } from "../../world/clock";
import { persistentMap } from "../../world/kept";
import { Refusal } from "../../world/Refusal";

/** Requests for the badge of a popular user, with their reasons. */
const requests = persistentMap<number, { text: string; at: number }>("fameRequests");
const review = 30_000;
const crowd = 1000;

export function fameApplicationOf({ uid }: Account) {
  const { text: request, at } = requests.get(uid) ?? { text: "", at: undefined };
  if (at === undefined) return { status: "none" as const, request, reason: "" };
  if (at + review > now()) return { status: "wait" as const, request, reason: "" };
  if (accountRelations.fans(uid).length >= crowd) return { status: "agree" as const, request, reason: "" };
  return { status: "reject" as const, request, reason: `你的粉丝还不到${crowd}人，继续加油` };
}

export function applyForFame(me: Account, text: string) {
  if (!text.trim() || countCharacters(text) > 250) throw new Refusal("请填写认证说明");
  if (fameApplicationOf(me).status === "wait") throw new Refusal("申请正在审核中");
  requests.set(me.uid, { text, at: now() });
}
