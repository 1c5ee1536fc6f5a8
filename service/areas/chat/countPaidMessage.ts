import { Refusal } from "../../world/Refusal";
import { rateLimit } from "../../world/rateLimit";
import { messageFloods } from "./messageFloods";

const messages = rateLimit(20, 10_000, "操作太快了，休息一下吧");

/** How many bytes a gift or an envelope counts for in the limits for messages. */
const size = 1000;

/** Counts a gift or an envelope like a message, and refuses too many. Call it before payment. */
export function countPaidMessage(from: number, to: number | { group: number }) {
  messages.take(from);
  const isFlood = typeof to === "number" ? messageFloods.toPerson(from, to, size) : messageFloods.toGroup(from, size);
  if (isFlood) throw new Refusal("发送太多了，请稍后再试");
}
