/*
 * Turns a vote into the flat form of a request: three star counts, with 0 for a missing one, and
 * the tags as one text separated by commas.
 */
import type { Serial } from "../../../../wire/requestSchema";
import { askIdempotent } from "../../../base/requests/askIdempotent";
import { requestName } from "../../../base/requests/requestName";

interface Vote {
  stars: number[];
  tags: readonly string[];
  text: string;
  isAnonymous: boolean;
}

/** Sends the user's rating of the other side. */
export async function rateOrder(oid: Serial, { stars, tags, text, isAnonymous }: Vote) {
  const [star1 = 0, star2 = 0, star3 = 0] = stars;
  const form = { oid, star1, star2, star3, desc: text, anonymous: isAnonymous, tags: tags.join() };
  // An empty id is sent as "0".
  await askIdempotent("order/vote2", { ...form, oid: oid || "0" }, { about: requestName`rating ${JSON.stringify(form)}` });
}
