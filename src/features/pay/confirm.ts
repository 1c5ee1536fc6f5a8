import { when } from "mobx";
import { Util } from "../../base/phone/Util";
import { isRefusal } from "../../base/requests/XhrError";
import type { DialogLoadingController } from "../../kit/dialogs/DialogLoadingController";
import { sleep } from "../../toolkit/timers";
import { completed } from "./completed";
import { firstOf } from "./firstOf";
import { isPaid } from "./payApi";
import { R } from "./R";

/** Asks the service a few times whether it is paid: the payment app may tell it later than us. A refusal throws. */
export async function confirm(id: number, loading: DialogLoadingController, life: AbortSignal): Promise<boolean> {
  await when(() => Util.isAppActive, { signal: life });
  loading.show({ message: R.string("be_confirming") });
  for (let count = 1; count <= 3; count++) {
    try {
      if (await isPaid(id, life)) return true;
      loading.setLabel(R.string("be_confirm", count));
    } catch (error) {
      life.throwIfAborted();
      if (isRefusal(error)) throw error;
      loading.setLabel(R.string("network_error_retry"));
    }
    await firstOf(
      life,
      (own) => sleep(2000, own),
      (own) => completed(id, own),
    );
  }
  return false;
}
