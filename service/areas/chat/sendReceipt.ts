import { accountRelations } from "../../world/accountRelations";
import { setWorldTimeout } from "../../world/clock";
import { messageLog } from "./messageLog";

/** Reader and writer of each receipt of the last second, with the newest time still to send, or 0. */
const recent = new Map<string, number>();

/** Tells a writer up to when the reader has read. Several receipts within a second become one. */
export function sendReceipt(reader: number, writer: number, time: number) {
  const pair = `${reader} ${writer}`;
  const waiting = recent.get(pair);
  recent.set(pair, waiting === undefined ? 0 : Math.max(waiting, time));
  if (waiting !== undefined) return;
  if (!accountRelations.isEitherBlocked(reader, writer)) messageLog.receipt(reader, writer, time);
  setWorldTimeout(1000, () => {
    const next = recent.get(pair);
    recent.delete(pair);
    if (next) sendReceipt(reader, writer, next);
  });
}
