import { ask } from "../../base/requests/ask";
import { type Gifts, readRewardItems } from "./Gifts";

/** Puts the welcome pack into the user's bag. Without `kind` only returns its contents. */
export const loadWelcomePack = async (kind?: "new" | "back"): Promise<Gifts[]> =>
  readRewardItems(await ask("account/newuserpackage", kind ? { query: { pid: kind === "new" ? "0" : "1" } } : {}));
