import { beforeEach, expect, test, vi } from "vitest";
import { Config } from "../../../base/phone/Config";
import { registerNative } from "../../../device/channel";
import { Toast } from "../../../kit/dialogs/Toast";
import { buyInStore } from "./buyInStore";
import { paidAt, paidFor } from "./paidAt";
import { credit, creditAgain } from "./storeApi";

vi.mock("./storeApi", () => ({ credit: vi.fn(), creditAgain: vi.fn() }));

await Config.init();
const store = {
  getProducts: () => ["coins"],
  shouldRestore: vi.fn(() => false),
  getReceiptData: () => "all that was ever bought",
  buyProductWithoutFinish: vi.fn(),
  finishTransactions: () => false,
};
registerNative("phone.store", { methods: store });
const buy = () => buyInStore({ type: "recharge", money: 100, about: undefined, productId: "coins" }, { setLabel() {} } as never);

beforeEach(() => void vi.clearAllMocks());

test("a store that gives no receipt has sold nothing", async () => {
  store.buyProductWithoutFinish.mockImplementationOnce(() => expect(Config.get(paidFor())).toBe("coins")); // this page may end now
  expect(await buy()).toBe(false);
  expect(store.buyProductWithoutFinish).toHaveBeenCalled();
  expect(credit).not.toHaveBeenCalled();
  expect(Config.get(paidAt)).toBeUndefined();
});

test.each([
  ["is what he wants", { isDone: true }, true],
  ["was something else, as this phone remembers", { isDone: true }, false, "title"],
  ["could not be had", { isDone: false }, false],
  ["is what he wants, as the service says", { isDone: true, products: ["coins"] }, true],
  ["was something else", { isDone: true, products: ["title"] }, false],
])("who has bought before gets that and pays for nothing: it %s", async (_, restored, isPaid, last = "coins") => {
  await Config.set(paidFor(), last);
  vi.spyOn(Toast, "show").mockReturnValue();
  store.shouldRestore.mockReturnValueOnce(true);
  vi.mocked(creditAgain).mockResolvedValue({ text: "", ...restored });
  expect(await buy()).toBe(isPaid);
  expect(store.buyProductWithoutFinish).not.toHaveBeenCalled();
});
