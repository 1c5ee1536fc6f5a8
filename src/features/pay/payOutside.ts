import type { Purchase } from "../../base/managers";
import { ConfirmDialog } from "../../kit/ConfirmDialog";
import type { DialogLoadingController } from "../../kit/DialogLoadingController";
import { comeBack } from "../../link/comeBack";
import { stack } from "../../toolkit/stack";
import { completed } from "./completed";
import { confirm } from "./confirm";
import { firstOf } from "./firstOf";
import { askToken, closeOrder } from "./payApi";
import { R } from "./R";
import { visitPayApp } from "./visitPayApp";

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
      (own) => news(comeBack(own)),
    );
  } finally {
    dialog?.close();
  }
}

/**
 * Pays with another app. Done once the service has the money; an error tells why it will never come.
 * The service gives the same order for the same purchase until then, so nothing is paid twice.
 */
export async function payOutside(way: string, purchase: Purchase, loading: DialogLoadingController, life: AbortSignal) {
  for (let order = 0; ; ) {
    loading.show({ message: R.string("string_loading") });
    const { token, id } = await askToken(way, purchase, order, life);
    if (!id) throw new Error(R.string("pay_invalid_token"));
    order = id;
    let wish: Wish = "news";
    try {
      if (token) await visitPayApp({ token, way, id, onOpened: () => loading.close() }, life);
    } catch (error) {
      life.throwIfAborted();
      loading.close();
      const text = error instanceof Error ? error.message : "";
      wish = await askWhatNow({ title: R.string("something_went_wrong"), text }, id, life);
    }
    while (wish === "news") {
      if (await confirm(id, loading, life)) return;
      loading.close();
      wish = await askWhatNow({ text: R.string("pay_would_delay_wait") }, id, life);
    }
    if (wish === "again") continue;
    if (await closeOrder(id, life)) return;
    throw new Error(R.string("has_cancel"));
  }
}
