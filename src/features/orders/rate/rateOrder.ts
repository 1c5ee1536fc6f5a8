import type { Serial } from "../../../../wire/questions";
import { askOnce } from "../../../base/requests/askOnce";

interface Vote {
  stars: number[];
  tags: readonly string[];
  text: string;
  isAnonymous: boolean;
}

/** What the user says of the other side. */
export async function rateOrder(oid: Serial, { stars, tags, text, isAnonymous }: Vote) {
  const [star1 = 0, star2 = 0, star3 = 0] = stars;
  await askOnce("order/vote2", { oid, star1, star2, star3, desc: text, anonymous: isAnonymous, tags: tags.join() });
}
