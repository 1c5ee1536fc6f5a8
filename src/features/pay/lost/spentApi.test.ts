/*
 * Checks how a lost request is matched with the entries of the statement. Each case makes its
 * requests through `wish`, which writes them to the journal and, if they were done, to `bills`,
 * the stubbed reply of the service. Then request A is looked up. The phone's time is frozen, so
 * only `tick` moves the service's time on, and the order of the requests shows in their times.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { clock } from "../../../base/clock";
import { Config } from "../../../base/phone/Config";
import { ask } from "../../../base/requests/ask";
import { requestJournal, type Spending } from "../../../base/requests/requestJournal";
import { findStatementLine } from "./spentApi";

vi.mock("../../../base/requests/ask", () => ({ ask: vi.fn(), askReply: vi.fn() }));

await Config.init();
const phoneTime = 1_800_000_000_500; // not at the boundary of a second
vi.useFakeTimers({ toFake: ["Date", "performance"], now: phoneTime });
/**
 * Not reset between the cases, so the service's time only ever rises.
 */
let seconds = 300; // how far the phone's clock is behind the service's
const tick = () => clock.tell(phoneTime + ++seconds * 1000);
beforeEach(() => {
  for (const key of Config.keys) Config.delete(key);
  bills.length = 0;
  tick();
});

const gift = { op: "consume", cents: 500, price: 600 } as const;
const [cash, charm] = [{ op: "cash", cents: 10_000 } as const, { op: "cash_b", cents: 10_000 } as const];
const bills: object[] = [];
/**
 * Newest first, in whole seconds. Both incomes are booked as "cash", and only the note in
 * `_reason` tells them apart. With `isTold` false the note is missing, and the entry may be either
 * income.
 */
const book = (subject: string, { op, cents }: Spending, isTold = true) =>
  bills.unshift({
    op: op === "consume" ? op : "cash",
    money: `${cents}`,
    subject,
    dateline: `${Math.floor(clock.nowAtLeast / 1000)}`,
    _reason: isTold && op !== "consume" ? { [op === "cash" ? "_use_c" : "_use_c_b"]: cents } : [],
  });

/** Makes one request per second. `done`: the statement lists it. `lost`: its response did not arrive. */
function wish(name: string, spent: Spending, { done = true, lost = false, isTold = true } = {}) {
  // The request must begin before it is booked, as its entry is sought from its start on.
  // Afterwards a settled request claims its own entry, a lost one only competes for entries, and a
  // forgotten one does neither.
  const once = requestJournal.begin(name, 0, spent);
  if (done) book(name, spent, isTold);
  if (lost) requestJournal.lose(once);
  else if (done) requestJournal.settle(once);
  else requestJournal.forget(once);
  tick();
}

/** Runs `act` after the phone's clock was corrected, but before the service has told its time again. */
function ahead(act: () => void) {
  // Moves the phone's time on by 300 seconds, about as much as it was behind, while the clock
  // still knows only what the last `tick` told it.
  vi.setSystemTime(phoneTime + 300_000);
  act();
  vi.setSystemTime(phoneTime);
}

const lost = { lost: true };
const inVain = { lost: true, done: false };

// The second column is the title of the entry found for A, with "?" if it is unsure, or undefined
// for none. Take one of two lost ones: A was not booked, B was booked a second later at the same
// price. The one entry fits both, so one entry against one rival gives "B?". Had B been settled,
// it would have claimed the entry and left nothing for A.
test.each<[string, string | undefined, () => void]>([
  ["it was done", "A", () => wish("A", gift, lost)],
  ["it was done just after the phone's clock was corrected", "A", () => ahead(() => wish("A", gift, lost))],
  ["an earlier one was done at the correction, and is known", "A", () => [ahead(() => wish("B", gift)), wish("A", gift, lost)]],
  ["an earlier one was done, too, and is known", "A", () => [wish("B", gift), wish("A", gift, lost)]],
  ["only the next one was done, and is known", undefined, () => [wish("A", gift, inVain), wish("B", gift)]],
  ["only the earlier one was done, and is known", undefined, () => [wish("B", gift), wish("A", gift, inVain)]],
  ["both were done", "A", () => [wish("A", gift, lost), wish("B", gift)]],
  ["one of two lost ones was done", "B?", () => [wish("A", gift, inVain), wish("B", gift, lost)]],
  ["the other income was withdrawn", undefined, () => [wish("A", cash, inVain), wish("B", charm, lost)]],
  ["both incomes were, and one is known", "A", () => [wish("A", cash, lost), wish("B", charm)]],
  ["a service does not name the income", "A", () => wish("A", charm, { ...lost, isTold: false })],
])("a lost request is looked up in the statement when %s", async (_, title, act) => {
  vi.mocked(ask).mockResolvedValue(bills as never);
  act();
  const last = requestJournal.find("A", 0);
  const line = last && (await findStatementLine(last, new AbortController().signal));
  expect(line && line.title + (line.isUnsure ? "?" : "")).toBe(title);
});
