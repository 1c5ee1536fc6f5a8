/*
 * Checks when the model opens the rating of a finished order, with a mocked loader and fake
 * timers.
 */
import { expect, test, vi } from "vitest";
import type { Serial } from "../../../wire/requestSchema";
import { eventCenter } from "../../base/events";
import { registerManager } from "../../base/managers";
import { Config } from "../../base/phone/Config";
import * as api from "./barApi";
import { OrderBarModel } from "./OrderBarModel";

const running = (id: Serial) => ({ id, state: "service_accept" });
const finished = (id: Serial) => ({ id, state: "service_complete", mayRate: true });

test("the rating of an order opens once it is finished, that of an older one only at the next visit to the chat", async () => {
  await Config.init();
  vi.useFakeTimers();
  const openEvaluate = vi.fn();
  registerManager("order", { openEvaluate });
  const load = vi.spyOn(api, "loadChatOrder");
  // Plays one visit to the chat and returns the ids whose rating opened. The first order arrives
  // through a new model, each later one through a reload after "Order.Change".
  const visit = async (...orders: object[]) => {
    const chat = new AbortController();
    openEvaluate.mockClear();
    for (const order of orders) {
      load.mockResolvedValue(order as api.ChatOrder);
      // This compares objects, not ids, so two calls of `finished("7")` count as two separate
      // answers.
      if (order === orders[0]) new OrderBarModel(5, chat.signal);
      else eventCenter.emit("Order.Change");
      // One second is longer than the model's pause of 500 ms, so a due rating opens before the
      // next order arrives.
      await vi.advanceTimersByTimeAsync(1000);
    }
    chat.abort();
    return openEvaluate.mock.calls.flat();
  };
  // after the user's rating the older order appears, and is loaded again with the other side's rating
  expect(await visit(running("8"), finished("8"), finished("7"), finished("7"))).toEqual(["8"]);
  // A new model has neither an earlier order nor a postponed id, so the rating of "7" opens now.
  expect(await visit(finished("7"))).toEqual(["7"]);
});
