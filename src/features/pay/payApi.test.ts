import { expect, test, vi } from "vitest";
import { Config } from "../../base/phone/Config";
import { askWhole } from "../../base/requests/ask";
import { XhrError } from "../../base/requests/XhrError";
import { openOrders } from "./openOrders";
import { closeOrder, formOf } from "./payApi";

vi.mock("../../base/requests/ask", () => ({ askWhole: vi.fn() }));

test.each([
  ["is closed", { paied: false }, false, []],
  ["was paid before", { paied: true }, true, []],
  ["cannot be closed by this service", new XhrError("HttpStatus", undefined, { status: 404 }), false, ["5"]],
  ["cannot be, as it says in its envelope", new XhrError("Api", "接口不存在"), false, ["5"]],
  ["is paid, and brought nothing", new XhrError("Api", "已付的款项在您的余额中", { final: true }), "已付的款项在您的余额中", []],
  ["may be closed by now: the answer got lost", new XhrError("Conn"), new XhrError("Conn").message, ["5"]],
])("a payment that its user gives up %s", async (_, answer, told, left) => {
  await Config.init();
  openOrders.keep("a gift", "5");
  vi.mocked(askWhole).mockImplementation(async () => {
    if (answer instanceof Error) throw answer;
    return answer as never;
  });
  expect(await closeOrder("5", new AbortController().signal).catch(({ message }) => message)).toBe(told);
  expect(openOrders.ids).toEqual(left);
});

test("a purchase names a long id as a bare number, and texts as they are", () => {
  const params = { id: 1344200000000000007n, num: 2, desc: '"7"' };
  const about = undefined;
  expect(formOf({ type: "order-more", money: 300, params, about }).params).toBe(
    '{"id":1344200000000000007,"num":2,"desc":"\\"7\\""}',
  );
});
