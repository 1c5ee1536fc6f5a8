import { ask } from "../../base/requests/ask";
import { type Gifts, readRewardItems } from "./Gifts";

/** Puts the pack into the bag of who is logged in. Without a kind it is only shown. */
export const loadWelcomePack = async (kind?: "new" | "back"): Promise<Gifts[]> =>
  readRewardItems(await ask("account/newuserpackage", kind ? { query: { pid: kind === "new" ? "0" : "1" } } : {}));
