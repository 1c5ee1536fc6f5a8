import { expect, test, vi } from "vitest";
import { Config } from "../../base/phone/Config";
import { askReply } from "../../base/requests/ask";
import { XhrError } from "../../base/requests/XhrError";
import { endPaymentOrder, formOf } from "./payApi";
import { pendingPayments } from "./pendingPayments";

vi.mock("../../base/requests/ask", () => ({ askReply: vi.fn() }));

test("a purchase is sent with long ids as bare numbers, and with unchanged texts", () => {
  const params = { id: 1344200000000000007n, gid: 1, num: 2, order_account: 1, target_account: '"7"' };
  const about = undefined;
  expect(formOf({ type: "order-more", money: 300, params, about }).params).toBe(
    '{"id":1344200000000000007,"gid":1,"num":2,"order_account":1,"target_account":"\\"7\\""}',
  );
});

/** Never runs, as only the compiler tests it. */
export const misspelt = (money: number, about: undefined) => [
  // @ts-expect-error: an unknown kind
  formOf({ type: "chat-packet", money, about, params: { to: 7, confirm: 0 } }),
  // @ts-expect-error: a misspelt receiver
  formOf({ type: "chat-package", money, about, params: { too: 7, confirm: 0 } }),
  // @ts-expect-error: a misspelt coupon
  formOf({ type: "shop-buy", money, about, params: { num: 1, cid: 7, price: 600, coupn_id: 8n, duction_money: 100 } }),
];

const missing = new XhrError("HttpStatus", undefined, { status: 404 });
const refused = new XhrError("Api", "支付未完成");
const final = new XhrError("Api", "款项已存入你的余额", { final: true });

test.each<[string, (Error | boolean)[], string, string[]]>([
  ["is closed", [false], "closed", []],
  ["was paid before", [true], "paid", []],
  ["is paid, but bought nothing", [final], final.message, []],
  ["may be closed by now, because the response was lost", [new XhrError("Conn")], new XhrError("Conn").message, ["5"]],
  ["was paid before, as a service says that cannot close orders", [missing, true], "paid", []],
  ["cannot be closed, and is not paid", [missing, false], "open", ["5"]],
  ["cannot be closed, and is refused until the money has arrived", [refused, refused], "open", ["5"]],
  ["cannot be closed by a service that fails", [new XhrError("HttpStatus", undefined, { status: 500 }), false], "open", ["5"]],
])("an order that the user gives up, or that precedes the same purchase, %s", async (_, responses, told, left) => {
  await Config.init();
  pendingPayments.keep("a gift", "5");
  vi.mocked(askReply).mockReset();
  for (const response of responses) {
    if (response instanceof Error) vi.mocked(askReply).mockRejectedValueOnce(response);
    else vi.mocked(askReply).mockResolvedValueOnce({ paied: response } as never);
  }
  expect(await endPaymentOrder("5", new AbortController().signal).catch(({ message }) => message)).toBe(told);
  expect(pendingPayments.ids).toEqual(left);
});
