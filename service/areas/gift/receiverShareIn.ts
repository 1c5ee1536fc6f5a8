import type { Account } from "../../world/accounts";
import { groups } from "../chat/groups";
import { giftIncomeShare } from "../pay/purse";
import type { Room } from "../room/Room";

/** The share for family members in the rooms of a founder with a title. */
const familyShare = 0.8;

/** The part of a gift's price that its receiver earns. It is higher between members of the room owner's family. */
export function receiverShareIn({ owner }: Room, from: Account, to: Account): number {
  const own = owner.title > 0 && groups.families().find((family) => family.owner === owner.uid);
  return own && [from, to].every(({ uid }) => groups.member(own.id, uid)) ? familyShare : giftIncomeShare;
}
