/*
 * Checks how often `pollPaymentStatus` asks about a payment and which answer ends it. `pay` starts
 * a poll, lets it reach its first wait, delivers news if there is any, and then runs the fake
 * clock past the remaining waits. A payment with an id goes to the mocked `askIfPaid`; one without
 * waits for a message or is looked up through `isBooked`.
 */
import { beforeEach, expect, test, vi } from "vitest";
import type { Push } from "../../../wire/pushes";
import { eventCenter } from "../../base/events";
import { XhrError } from "../../base/requests/XhrError";
import { askIfPaid } from "./payApi";
import { pollPaymentStatus } from "./pollPaymentStatus";
import { type Payment, watchForPaymentId } from "./untilPaymentEnded";

vi.mock("../../link/PayWebview", () => ({ PayWebview: { close: async () => {} } }));
// Order "6" counts as over, so a message about it must not give its id to a new payment.
vi.mock("./payApi", () => ({ askIfPaid: vi.fn(), isPaymentOver: (id: string) => id === "6" }));

const tell = (pid: unknown) =>
  eventCenter.emit("Websocket.Event.Message", { name: "pay.complete", data: { pid } } as unknown as Push);
const refusal = (text: string, reply = {}) => new XhrError("Api", text, reply);
const life = new AbortController().signal;
const asked = () => vi.mocked(askIfPaid).mock.calls.map(([id]) => id);

async function pay(payment: Payment, news: () => void = () => {}) {
  const paid = pollPaymentStatus(payment, { show() {}, setLabel() {} } as never, life).catch((error) => error.message);
  // Lets the poll get past its first awaits, so that the news arrives while it is waiting.
  await vi.advanceTimersByTimeAsync(0);
  news();
  await vi.advanceTimersByTimeAsync(10_000);
  return paid;
}

beforeEach(() => {
  vi.useFakeTimers();
  // Also drops recorded calls and queued answers, which `asked` and the `Once` mocks would
  // otherwise carry into the next test.
  vi.resetAllMocks();
});

test("a payment is checked three times, and the last refusal is shown", async () => {
  // The first two refusals are swallowed; the third arrives at `count === 3` and is thrown.
  for (const text of ["早了", "还早", "未支付"]) vi.mocked(askIfPaid).mockRejectedValueOnce(refusal(text));
  expect([await pay({ id: "7" }), asked()]).toEqual(["未支付", ["7", "7", "7"]]);

  vi.mocked(askIfPaid).mockReset().mockRejectedValueOnce(refusal("早了")).mockResolvedValueOnce(true);
  expect([await pay({ id: "7" }), asked()]).toEqual([true, ["7", "7"]]);

  // A refusal marked `final` is thrown at the first check, so the id is asked about only once.
  vi.mocked(askIfPaid)
    .mockReset()
    .mockRejectedValueOnce(refusal("已取消", { final: true }));
  expect([await pay({ id: "7" }), asked()]).toEqual(["已取消", ["7"]]);
});

test("a payment gets its id from the message about its end, but not from that about an earlier payment", async () => {
  vi.mocked(askIfPaid).mockResolvedValue(true);
  const payment: Payment = { id: "" };
  watchForPaymentId(payment, life);
  // The number 6 is ignored, `id` stays empty, and the poll ends with false without asking the
  // service. The watch stays on for the next call, where "8" fills in the id of the same object.
  expect([await pay(payment, () => tell(6)), asked()]).toEqual([false, []]);
  expect([await pay(payment, () => tell("8")), asked()]).toEqual([true, ["8"]]);
});

test("a payment is found in the statement if no message about its end arrives", async () => {
  // The queued false is used up first, then the default true applies: two lookups, 2 seconds
  // apart.
  const isBooked = vi.fn().mockResolvedValue(true).mockResolvedValueOnce(false);
  expect([await pay({ id: "", isBooked }), isBooked.mock.calls.length, asked()]).toEqual([true, 2, []]);
});
