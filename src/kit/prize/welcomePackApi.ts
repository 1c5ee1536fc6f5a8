import { ask } from "../../base/requests/ask";
import { type Gifts, readRewardItems } from "./Gifts";

export const loadWelcomePack = async (): Promise<Gifts[]> => readRewardItems(await ask("account/newuserpackage"));

/** Puts the welcome pack into the user's bag, and returns its contents. "back": for a user who returns after a long time. */
export const claimWelcomePack = async (kind: "new" | "back"): Promise<Gifts[]> =>
  readRewardItems(await ask("account/newuserpackage", { query: { pid: kind === "new" ? "0" : "1" } }));
