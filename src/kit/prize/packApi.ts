import { ask } from "../../base/requests/ask";
import { type Gifts, readGifts } from "./Gifts";

/** Puts the pack into the bag of who is logged in. Without a kind it is only shown. */
export const loadPack = async (kind?: "new" | "back"): Promise<Gifts[]> =>
  readGifts(await ask("account/newuserpackage", kind ? { query: { pid: kind === "new" ? "0" : "1" } } : {}));
