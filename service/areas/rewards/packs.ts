import { appSockets } from "../../server/clientSockets";
import { isContractOnly } from "../../server/plain";
import type { Account } from "../../world/accounts";
import { now } from "../../world/clock";
import { persistentMap, transaction } from "../../world/kept";
import { putInBag } from "../bag/bags";
import { rewardOf } from "./rewards";

/** The cids of things for new users, and for users who return after a long time. */
export const packs = { new: [54, 51, 55, 52, 56, 57], back: [51, 55, 52] };

const away = 15 * 86_400_000;
const fetched = persistentMap<number, boolean>("packs");
const lastHere = persistentMap<number, number>("lastHere");
const owed = persistentMap<number, boolean>("packsOwed");

const grant = ({ uid }: Account, pack: number[]) =>
  pack.map((cid) => {
    putInBag(uid, cid);
    return rewardOf(cid, 1);
  });

/** Gives the welcome pack, once for each account. */
export function grantWelcomePack(me: Account) {
  if (fetched.get(me.uid)) return [];
  fetched.set(me.uid, true);
  return grant(me, packs.new);
}

/** Gives the pack for returning, once for each return. */
export const grantReturnPack = (me: Account) => (owed.delete(me.uid) ? grant(me, packs.back) : []);

appSockets.onOpen(({ uid }, socket) => {
  const last = lastHere.get(uid);
  const hasComeBack = last !== undefined && now() - last > away;
  if (hasComeBack) owed.set(uid, true);
  lastHere.set(uid, now());
  socket.on("close", () => transaction(() => lastHere.set(uid, now())));
  if (hasComeBack || (owed.get(uid) && !isContractOnly)) appSockets.push(uid, "on.Receive.Bag", {});
});
