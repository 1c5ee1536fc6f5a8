import type { InterestGroup } from "../../../wire/interests";
import { Util } from "../../base/phone/Util";
import { toInt, toItems, toText } from "../../base/read";
import { ask } from "../../base/requests/ask";

const hiddenInReview = 3;

/** Loads all interests that a user can choose, by groups. */
export async function loadInterests(signal: AbortSignal): Promise<InterestGroup[]> {
  const groups = toItems(await ask("home/allIn", { signal }), (group) => ({
    cid: toInt(group.cid),
    name: toText(group.name),
    data: toItems(group.data, ({ cid, name, icon }) => ({ cid: toInt(cid), name: toText(name), icon: toText(icon) })),
  }));
  return groups.filter(({ cid }) => !Util.isVerify || cid !== hiddenInReview);
}
