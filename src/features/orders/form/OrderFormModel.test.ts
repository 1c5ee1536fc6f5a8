/*
 * Runs the order form through loading, sending and paying, with the requests, dialogs and page
 * changes replaced by spies. The helper `form` opens a model on a fixed offer and waits until it
 * is filled in; the tests then call `submit.run` and look at what was sent, shown or closed.
 * Unpaid orders are remembered by receiver and kind, so several tests use a `uid` of their own to
 * start without an earlier order.
 */
import { autorun } from "mobx";
import { beforeEach, expect, test, vi } from "vitest";
import { clock } from "../../../base/clock";
import { Config } from "../../../base/phone/Config";
import * as requests from "../../../base/requests/askIdempotent";
import { XhrError } from "../../../base/requests/XhrError";
import { DataRepository } from "../../../base/session/DataRepository";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { Toast } from "../../../kit/dialogs/Toast";
import type { Order } from "../../../kit/orders/Order";
import * as orders from "../../../kit/orders/ordersApi";
import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import type { OrderFormArgs } from "../register";
import * as api from "./formApi";
import { OrderFormModel } from "./OrderFormModel";

clock.tell(1_000_000);
beforeEach(() => Config.init());

/**
 * In cents, so one unit costs 3000 and nothing is taken off.
 */
const way = (cid: number) => ({ cid, type: "online" as const, price: 3000, free: 0, minPrice: 0, unit: "局" });
/**
 * Version 0 means payment by the unit. The earlier order points to 22, the second way, so a test
 * can tell that choice from a plain first pick.
 */
const offer: api.OrderOffer = {
  icon: "",
  name: "小北",
  skills: [{ cid: 2, name: "王者荣耀", ways: [way(21), way(22)] }],
  gifts: [{ id: 7, name: "花束", price: 33 }],
  balance: 0,
  subsidy: 5,
  version: 0,
  earlier: { cid: 22, num: 5, text: "老地方", begin: 0, place: undefined },
};

/**
 * Sets its own answer for `loadOrderOffer`, so a test that needs another offer must set it after
 * this call.
 */
async function form(wish: Partial<OrderFormArgs>, close = () => {}, life = new AbortController().signal) {
  vi.spyOn(DataRepository, "sync").mockImplementation(async () => {});
  vi.spyOn(api, "loadOrderOffer").mockResolvedValue(offer);
  // The model uses only these three fields of an entry, which is why the cast below is enough.
  const entry = { args: { uid: 9, ...wish }, life, close };
  const model = new OrderFormModel(entry as unknown as Entry<OrderFormArgs>);
  // The constructor only starts loading. Before `choice` is set, the form has no category and no
  // price.
  await vi.waitFor(() => expect(model.choice).toBeDefined());
  return model;
}

test("a new order only takes over the skill of an earlier one, an unpaid order keeps all its fields", async () => {
  expect(await form({})).toMatchObject({ choice: { way: { cid: 22 } }, num: 1, text: "" });
  expect(await form({ orderId: "3" })).toMatchObject({ choice: { way: { cid: 22 } }, num: 5, text: "老地方" });
});

test("an order with a price per unit opens its payment page, even if the service has not told the sum yet", async () => {
  // The sum of 0 would count as paid for an order in gifts. Here the payment page must open all
  // the same.
  const send = vi.spyOn(api, "sendOrder").mockResolvedValue({ id: "4", money: 0, isPaid: false });
  const push = vi.spyOn(stack, "push").mockResolvedValue(false as never);
  vi.spyOn(orders, "loadOrder").mockResolvedValue({ isPaid: false } as Order);
  await (await form({})).submit.run();
  expect(push).toHaveBeenCalledWith("/payOrder", { id: "4", icon: "", name: "小北", isGiven: false });
  // The third argument is the form. Nobody tapped a gift, so `giftId` is that of the first one, 7.
  expect(send.mock.calls[0]?.[2]).toMatchObject({ giftId: 7, subsidy: 5, num: 1 });
});

test("an order that was paid although the response was lost is not created and paid a second time", async () => {
  const send = vi.spyOn(api, "sendOrder").mockClear().mockResolvedValue({ id: "4", money: 3000, isPaid: false });
  vi.spyOn(stack, "push").mockResolvedValue(false as never);
  // The first lookup comes after the payment page and fails, which counts as not paid. The second
  // starts the next submit and finds the order paid, so that submit ends before anything is sent.
  vi.spyOn(orders, "loadOrder")
    .mockRejectedValueOnce(new Error("The line is cut"))
    .mockResolvedValue({ isPaid: true } as Order);
  const close = vi.fn();
  // Type 1 makes the order a present, so submit asks for confirmation before it sends.
  const { submit } = await form({ type: 1 }, close);
  vi.spyOn(ConfirmDialog, "show").mockResolvedValue(true as never);
  await submit.run();
  expect(close).not.toHaveBeenCalled();
  await submit.run();
  expect(close).toHaveBeenCalled();
  expect(send).toHaveBeenCalledOnce();
});

test("an order begins on the right day when it is opened and sent right after a jump of the phone's clock", async () => {
  clock.tell(Date.now());
  const day = 86_400_000;
  // Two days is far above the 60 seconds by which the clock may run ahead before submit waits.
  const phone = vi.spyOn(Date, "now").mockReturnValue(Date.now() + 2 * day);
  const send = vi.spyOn(api, "sendOrder").mockClear().mockResolvedValue({ id: "4", money: 0, isPaid: false });
  vi.spyOn(stack, "push").mockResolvedValue(false as never);
  const model = await form({ uid: 5 });
  const leave = autorun(() => model.begin); // observes the start as the form does, so that its computed value is cached
  // Not awaited yet, because submit has to be waiting for the time when the next line tells it.
  const sent = model.submit.run();
  clock.tell(Date.now() - 2 * day);
  await sent;
  leave();
  phone.mockRestore();
  // The phone's clock is restored by now, so the limit counts from the real time. Both values are
  // in seconds; a start still two days ahead would exceed the limit of one day.
  expect([model.begin, send.mock.calls[0]?.[2].time].map((time = 0) => time * 1000 < Date.now() + day)).toEqual([true, true]);
});

test("a buyer sees a changed price before he can order", async () => {
  const dearer = { ...offer, skills: [{ cid: 2, name: "王者荣耀", ways: [way(21), { ...way(22), price: 5000 }] }] };
  // An error of this kind is a refusal by the service, and only a refusal makes the form load its
  // offer again.
  const refusal = () => Promise.reject(new XhrError("Api", "请选择礼物"));
  const send = vi.spyOn(api, "sendOrder").mockClear().mockImplementation(refusal);
  const show = vi.spyOn(Toast, "show").mockClear().mockReturnValue();
  const model = await form({ uid: 6 });
  vi.mocked(api.loadOrderOffer).mockResolvedValue(dearer as api.OrderOffer);
  // Runs submit twice, once per character. The first refusal raises the total from 3000 to 5000,
  // so the buyer reads about the price; at the second the total stays 5000 and the service's own
  // text comes through.
  for (const _ of "12") await model.submit.run();
  expect(show.mock.calls.map(([text]) => text)).toEqual(["价格已变动，请确认后再试", "请选择礼物"]);
  expect([model.total, send.mock.calls.length]).toEqual([5000, 2]);
});

test("a buyer who left the form while he paid is told that he has paid, and is asked before he pays for another order", async () => {
  vi.spyOn(api, "sendOrder").mockClear().mockResolvedValue({ id: "4", money: 3000, isPaid: false });
  vi.spyOn(orders, "loadOrder").mockResolvedValue({ isPaid: true } as Order);
  const [show, ask] = [vi.spyOn(Toast, "show").mockReturnValue(), vi.spyOn(ConfirmDialog, "show").mockClear()];
  const page = new AbortController();
  vi.spyOn(stack, "push").mockImplementation((async () => {
    // Leaves the form while the payment page is open. The payment still succeeds, but the stored
    // order id is then not forgotten.
    page.abort();
    return true;
  }) as never);
  await (await form({ uid: 8 }, undefined, page.signal)).submit.run();
  expect(show).toHaveBeenCalledWith("邀约已支付");
  expect(ask).not.toHaveBeenCalled();
  // A new form for the same person finds the stored id and sees that this order is paid. As an
  // earlier form sent it, the buyer has to confirm that he wants another.
  await (await form({ uid: 8 })).submit.run();
  expect(ask).toHaveBeenCalledOnce();
});

// Without `money` the sum reads as -1, which is an error unless `ispay` says that the order is
// paid. That is checked first, so the last row succeeds without a sum.
test.each([
  [{ id: "4" }, "操作失败"],
  [{ id: "4", money: "33.5", ispay: "0" }, "操作失败"],
  [{ id: "4", money: "0" }, "已成功送单"],
  [{ id: "4", ispay: "1" }, "已成功送单"],
])("after the response %j to an order as a present the buyer reads %s", async (data, text) => {
  // Brings back the real `sendOrder`, since its reading of the response is what this test is
  // about.
  vi.spyOn(api, "sendOrder").mockRestore();
  vi.spyOn(requests, "askIdempotent").mockResolvedValue({ data } as never);
  vi.spyOn(orders, "loadOrder").mockResolvedValue({ isPaid: false } as Order);
  vi.spyOn(ConfirmDialog, "show").mockResolvedValue(true as never);
  const show = vi.spyOn(Toast, "show").mockClear().mockReturnValue();
  const model = await form({ type: 1 });
  // Only after `form`, which loads version 0. The refresh then switches the open form to gifts,
  // where `money` decides whether the order is paid.
  vi.mocked(api.loadOrderOffer).mockResolvedValue({ ...offer, version: 1 }); // paid in gifts
  await model.offer.refresh();
  await model.submit.run();
  // Compares all calls, so a second toast would fail the test too.
  expect(show.mock.calls).toEqual([[text]]);
});
