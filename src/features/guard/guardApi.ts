import { askWhole } from "../../base/ask";
import { toInt, toItems, toMap, toText } from "../../base/read";
import { readHeld } from "../../kit/guard/HeldThing";

/** What the user is to somebody, and may become. */
export async function loadGuard(uid: number, signal: AbortSignal) {
  const { data, toName, icon, commodities } = await askWhole("profile/defend/", { query: { uid }, signal });
  return {
    name: toText(toName),
    icon: toText(icon),
    levels: toItems(toMap(data).data, ({ position }) => toInt(position)),
    held: readHeld(commodities),
  };
}
export type GuardOffer = Awaited<ReturnType<typeof loadGuard>>;
