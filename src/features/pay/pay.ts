import { when } from "mobx";
import { DataRepository } from "../../base/DataRepository";
import { getManager, type Purchase } from "../../base/managers";
import { Util } from "../../base/System";
import { XhrError } from "../../base/Xhr";
import { DialogLoadingController } from "../../kit/DialogLoadingController";
import { RadioBottomSheet } from "../../kit/RadioBottomSheet";
import { showError, Toast } from "../../kit/Toast";
import { joined } from "../../toolkit/signals";
import { sleep } from "../../toolkit/timers";
import { askToken, isPaid, payByBalance } from "./payApi";
import { R } from "./R";
import { buyInStore } from "./store/buyInStore";
import { visitPayApp } from "./visitPayApp";

/** The payment that is with an outside app. A new one takes its place: only one can be confirmed at a time. */
let outside = new AbortController();

/** Asks the service a few times: the payment app may tell it later than us. */
async function confirm(id: number, loading: DialogLoadingController, life: AbortSignal) {
  await when(() => Util.isAppActive, { signal: life });
  loading.show({ message: R.string("be_confirming") });
  for (let count = 1; count <= 3; count++) {
    try {
      if (await isPaid(id, life)) return;
      loading.setLabel(R.string("be_confirm", count));
    } catch (error) {
      life.throwIfAborted();
      if (error instanceof XhrError && error.code === "Api") throw error;
      Toast.show(R.string("network_error_retry"));
    }
    await sleep(2000, life);
  }
  throw new Error(R.string("pay_would_delay_wait"));
}

async function payOutside(way: string, purchase: Purchase, loading: DialogLoadingController, life: AbortSignal) {
  const { token, id } = await askToken(way, purchase, life);
  if (!token) throw new Error(R.string("pay_invalid_token"));
  await visitPayApp({ token, way, id, onOpened: () => loading.close() }, life);
  await confirm(id, loading, life);
}

async function choose(accountType = 0, outside = false) {
  const ways = (await DataRepository.getTypes(accountType)).filter(({ key }) => !outside || key !== "available");
  return (await RadioBottomSheet.show(ways, { title: R.string("pay_choose") }))?.key;
}

/**
 * Lets the user choose how to pay, and pays. Answers once: true is paid. Whoever was refused has read why.
 * What the user left with `life`, or for another payment, may still be paid: then it is his, but nobody waits for it.
 */
export async function pay(wish: Purchase, life: AbortSignal): Promise<boolean> {
  const { way, orChoose, accountType, outside: isOutside, ...purchase } = wish;
  const loading = new DialogLoadingController();
  try {
    const chosen = way ?? (await choose(accountType, isOutside));
    if (!chosen || life.aborted) return false;
    if (chosen === "iap-recharge") {
      getManager("settings").openBalanceScreen();
      return false;
    }
    loading.show({ message: R.string("string_loading") });
    if (chosen === "iap") return await buyInStore(purchase.productId ?? "", loading);
    outside.abort();
    outside = new AbortController();
    const own = joined(life, outside.signal);
    if (chosen !== "available") await payOutside(chosen, purchase, loading, own);
    else {
      const answer = await payByBalance(purchase); // the service may have taken the money whatever becomes of the page
      if (!answer.isPaid) await confirm(answer.id, loading, own);
    }
    return true;
  } catch (error) {
    showError(error);
    // an answer that got lost is no refusal: the money may be gone already
    if (!orChoose || life.aborted || !(error instanceof XhrError && error.code === "Api")) return false;
  } finally {
    loading.close();
  }
  const { way: _, orChoose: __, ...again } = wish;
  return pay(again, life);
}
