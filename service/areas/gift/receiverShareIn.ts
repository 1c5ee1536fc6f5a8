import type { Account } from "../../world/accounts";
import { groups } from "../chat/groups";
import { usualShare } from "../pay/purse";
import type { Room } from "../room/Room";

/** What a family's founder is promised for his own, as long as he is noble. */
const familyShare = 0.8;

/** Of a gift's price its receiver may take out so much: among members of the host's family it is more. */
export function receiverShareIn({ owner }: Room, from: Account, to: Account): number {
  const own = owner.title > 0 && groups.families().find((family) => family.owner === owner.uid);
  return own && [from, to].every(({ uid }) => groups.member(own.id, uid)) ? familyShare : usualShare;
}
