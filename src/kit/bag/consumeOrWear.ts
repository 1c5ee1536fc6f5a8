import type { BagItem } from "./BagItem";
import { redeemItem, wearItem } from "./bagApi";
import { R } from "./R";

/** Uses an item up, puts it on or takes it off. Returns the text that confirms it. */
export async function consumeOrWear(act: "use" | "wear" | "takeOff", { id, name }: BagItem, count: number): Promise<string> {
  if (act === "use") await redeemItem(id, count);
  else await wearItem(id, act === "wear");
  const texts = { use: "use_success", wear: "header_on", takeOff: "header_off" } as const;
  return R.string(texts[act], name);
}
