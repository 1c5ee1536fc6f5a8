import { toInt, toItems, toObject, toText } from "../../base/read";
import { ask, askReply } from "../../base/requests/ask";
import { readGuardVouchers } from "../../kit/guard/GuardVoucher";

/** Loads the user's levels as a guard of this person, and his vouchers for guards. */
export async function loadGuardOffer(uid: number, signal: AbortSignal) {
  const { data, toName, icon, commodities } = await askReply("profile/defend/", { query: { uid }, signal });
  return {
    name: toText(toName),
    icon: toText(icon),
    levels: toItems(toObject(data).data, ({ position }) => toInt(position)),
    held: readGuardVouchers(commodities),
  };
}
export type GuardOffer = Awaited<ReturnType<typeof loadGuardOffer>>;

export interface Guard {
  uid: number;
  name: string;
  icon: string;
  /** 1 is a CP, 2 a sweetheart, 3 a newcomer. */
  level: number;
  /** The time until the guard's term ends, as text. */
  left: string;
  /** Whether the guard is a former CP: only the first CP in the list is the current one. */
  isFormer: boolean;
}

export async function loadGuards(uid: number, signal: AbortSignal): Promise<Guard[]> {
  const guards = toItems(await ask("profile/defendList/", { query: { uid }, signal }), ({ uid, name, icon, defend, expire }) =>
    toInt(uid) > 0
      ? { uid: toInt(uid), name: toText(name), icon: toText(icon), level: toInt(defend), left: toText(expire) }
      : undefined,
  );
  return guards.map((guard, index) => ({ ...guard, isFormer: index > 0 && guard.level === 1 }));
}
