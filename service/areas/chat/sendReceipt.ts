import { after } from "../../world/clock";
import { whole } from "../../world/kept";
import { relations } from "../../world/relations";
import { mail } from "./mail";

/** Reader and writer of each receipt of the last second, with the newest time still to send, or 0. */
const recent = new Map<string, number>();

/** Tells a writer up to when the reader has read. Several receipts within a second become one. */
export function sendReceipt(reader: number, writer: number, time: number) {
  const pair = `${reader} ${writer}`;
  const waiting = recent.get(pair);
  recent.set(pair, waiting === undefined ? 0 : Math.max(waiting, time));
  if (waiting !== undefined) return;
  if (!relations.isApart(reader, writer)) mail.receipt(reader, writer, time);
  after(1000, () => {
    const next = recent.get(pair);
    recent.delete(pair);
    if (next) whole(() => sendReceipt(reader, writer, next));
  });
}
