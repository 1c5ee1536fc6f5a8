/*
 * Opens three kinds of order pages with a faked ask and counts its calls while the page is
 * covered, seen again and on top.
 */
import { observable, runInAction } from "mobx";
import { expect, onTestFinished, test, vi } from "vitest";
import { eventCenter } from "../../base/events";
import { ask } from "../../base/requests/ask";
import * as detail from "./detail/OrderDetailScreen";
import * as sent from "./lists/OrderListScreen";
import * as records from "./lists/OrderRecordScreen";

vi.mock("../../base/requests/ask", () => ({ ask: vi.fn(async () => ({})) }));

test.each<[string, (entry: never) => unknown, number]>([
  ["an order", detail.open, 1],
  ["the orders of a buyer", sent.open, 1],
  ["the two lists of a companion", (entry) => ["sent", "received"].map(records.open(entry).list as never), 2],
])("a covered page with %s loads nothing when an order changes, and is up to date once it is seen again", (_, open, lists) => {
  // The stack is observable, so that a change of top is noticed, but not deep: top must stay the
  // very same object as entry to be compared with it.
  const life = new AbortController();
  // Ends the listeners of this row, which would otherwise answer the events of the next row and
  // raise its count.
  onTestFinished(() => life.abort());
  const entry = { args: { oid: "4" }, life: life.signal, pagesAbove: [], stack: observable({ top: {} }, {}, { deep: false }) };
  const cover = (isCovered: boolean) => runInAction(() => (entry.stack.top = isCovered ? {} : entry));
  cover(false);
  vi.mocked(ask).mockClear();
  open(entry as never);
  cover(true);
  eventCenter.emit("Order.Change");
  // Still only the first load. With two lists the counts go 2, 4, 6.
  expect(ask).toHaveBeenCalledTimes(lists);
  cover(false);
  expect(ask).toHaveBeenCalledTimes(2 * lists);
  eventCenter.emit("Order.Change");
  expect(ask).toHaveBeenCalledTimes(3 * lists);
});
