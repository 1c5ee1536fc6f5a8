import type { Purchase } from "../../base/managers";
import { isLost } from "../../base/requests/XhrError";
import { Session } from "../../base/session/Session";
import { ConfirmDialog } from "../../kit/dialogs/ConfirmDialog";
import type { DialogLoadingController } from "../../kit/dialogs/DialogLoadingController";
import { untilBack } from "../../link/untilBack";
import { stack } from "../../toolkit/stack";
import { completed } from "./completed";
import { confirm } from "./confirm";
import { firstOf } from "./firstOf";
import { askToken, closeOrder } from "./payApi";
import { R } from "./R";
import { type Visit, visitPayApp } from "./visitPayApp";

/** "news": it may be settled by now. */
type Wish = "again" | "give up" | "news";

/** Asks what to do about an order that is not paid. As long as it may still be, the question goes away by itself. */
async function askWhatNow(question: { title?: string; text: string }, id: number, life: AbortSignal): Promise<Wish> {
  const buttons = { negative: R.string("h5_abandon"), positive: R.string("try_again") };
  const answer = ConfirmDialog.show({ ...question, ...buttons, isBarrierDismissible: false });
  const dialog = stack.top;
  const news = (wait: Promise<void>) => wait.then((): Wish => "news");
  try {
    return await firstOf(
      life,
      () => answer.then((isAgain) => (isAgain ? "again" : "give up")),
      (own) => news(completed(id, own)),
      (own) => news(untilBack(own)),
    );
  } finally {
    dialog?.close();
  }
}

/** Orders whose end got lost with the line. Who tries the same again may have paid already. */
const unsettled = new Map<string, number>();

/**
 * Pays with another app. Done once the service has the money; an error tells why it will never come.
 * The service gives the same order for the same purchase until then, so nothing is paid twice.
 */
export async function payOutside(way: string, purchase: Purchase, loading: DialogLoadingController, life: AbortSignal) {
  const name = `${Session.uid} ${purchase.about ?? JSON.stringify(purchase)}`;
  let order = unsettled.get(name) ?? 0;
  unsettled.delete(name);
  try {
    for (;;) {
      loading.show({ message: R.string("string_loading") });
      const { token, id } = await askToken(way, purchase, order, life);
      if (!id) throw new Error(R.string("pay_invalid_token"));
      order = id;
      const wish = token ? await visit({ token, way, id }, loading, life) : "news";
      if (await settle(id, wish, loading, life)) return;
    }
  } catch (error) {
    if (order && isLost(error)) unsettled.set(name, order);
    throw error;
  }
}

async function visit(order: Omit<Visit, "onOpened">, loading: DialogLoadingController, life: AbortSignal): Promise<Wish> {
  try {
    await visitPayApp({ ...order, onOpened: () => loading.close() }, life);
    return "news";
  } catch (error) {
    life.throwIfAborted();
    loading.close();
    const text = error instanceof Error ? error.message : "";
    return askWhatNow({ title: R.string("something_went_wrong"), text }, order.id, life);
  }
}

/** True: paid. False: once more. */
async function settle(id: number, first: Wish, loading: DialogLoadingController, life: AbortSignal): Promise<boolean> {
  for (let wish = first; ; ) {
    if (wish === "again") return false;
    if (wish === "give up") {
      if (await closeOrder(id, life)) return true;
      throw new Error(R.string("has_cancel"));
    }
    if (await confirm(id, loading, life)) return true;
    loading.close();
    wish = await askWhatNow({ text: R.string("pay_would_delay_wait") }, id, life);
  }
}
