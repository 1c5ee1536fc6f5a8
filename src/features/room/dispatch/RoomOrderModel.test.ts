/*
 * Checks how an order is put together and sent, with the requests and toasts mocked. The helper
 * opens a model whose category has loaded and whose default service is 12. The tests then vary the
 * push targets, let a load fail, and fill a PushChoice beyond its limit.
 */
import { beforeEach, expect, test, vi } from "vitest";
import * as api from "./dispatchApi";
import { PushChoice } from "./PushChoice";
import { RoomOrderModel } from "./RoomOrderModel";

vi.mock("./dispatchApi");
vi.mock("../../../kit/dialogs/Toast");

const [king, night] = [2, 3].map((cid) => ({ cid, name: `${cid}`, icon: "" })) as [api.Category, api.Category];
const service = { id: 12, name: "王者荣耀", type: "online" };
const target = (id: number) => ({ id, label: `${id}` });

beforeEach(() => {
  vi.mocked(api.loadServices).mockResolvedValue({ services: [service], usual: service });
  vi.mocked(api.loadPushGroups).mockResolvedValue([]);
  vi.mocked(api.sendDispatch).mockReset().mockResolvedValue("7");
});

const open = async () => {
  const close = vi.fn();
  const model = new RoomOrderModel({ args: { rid: 1, uid: 5 }, life: new AbortController().signal, close });
  await model.setCategory(king);
  return { model, close };
};

// Undefined stands for a dismissed sheet, which keeps the default target 12. An empty choice still
// reaches 12, since the ordered service is added on sending, and only if it is not there yet.
test.each([
  [undefined, [12]],
  [[], [12]],
  [
    [31, 12],
    [31, 12],
  ],
  [
    [31, 40],
    [31, 40, 12],
  ],
])("an order with the chosen targets %s goes to the services %s", async (ids, push) => {
  const { model, close } = await open();
  await model.openPush.run(async () => ids?.map(target));
  // Two taps at once must send one order.
  await Promise.all([model.send.run(), model.send.run()]);
  expect(api.sendDispatch).toHaveBeenCalledExactlyOnceWith({ rid: 1, uid: 5, cid: 12, push, sex: 0, description: "" });
  expect(close).toHaveBeenCalledWith("7");
});

test("no order is sent if the services of a new category do not load", async () => {
  const { model } = await open();
  // Only this one load fails, so the later loadServices succeeds for the same category.
  vi.mocked(api.loadServices).mockRejectedValueOnce(new Error("网络异常"));
  await model.setCategory(night);
  await model.send.run();
  expect(api.sendDispatch).not.toHaveBeenCalled();
  await model.loadServices();
  expect(model.service).toEqual(service);
});

test("at most five services can be chosen", () => {
  const choice = new PushChoice();
  // 6 finds five chosen and is ignored; the second 1 removes the first, which makes room for 7.
  for (const id of [1, 2, 3, 4, 5, 6, 1, 7]) choice.toggle(target(id));
  expect(choice.chosen.map(({ id }) => id)).toEqual([2, 3, 4, 5, 7]);
});
