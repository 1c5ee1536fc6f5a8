import { makeAutoObservable, reaction } from "mobx";
import { getManager } from "../../base/managers";
import { Session } from "../../base/Session";
import { Attempt } from "../../kit/Attempt";
import { Loaded } from "../../kit/Loaded";
import { RadioBottomSheet } from "../../kit/RadioBottomSheet";
import { Toast } from "../../kit/Toast";
import type { Entry } from "../../toolkit/PageStack";
import { ChatRoomData } from "../room/session";
import { getGiftUsers } from "./getGiftUsers";
import { type Gift, lastOffer, loadOffer, type Offer } from "./giftApi";
import { isHeld, purchaseOf } from "./purchaseOf";
import { R } from "./R";
import { Receivers } from "./Receivers";
import type { SheetArgs } from "./register";

export type GiftPage = "gift" | "bag";
const counts = [1, 2, 3, 5, 6, 9, 10, 99, 999];

/** What is chosen in the sheet, until it is given. */
export class GiftSheetModel {
  page: GiftPage;
  /** The gift that was tapped. 0: none yet, and the first one is meant. */
  tapped = 0;
  count = 1;
  readonly offer: Loaded<Offer>;
  readonly receivers: Receivers;
  readonly send: Attempt<[]>;
  readonly #room = ChatRoomData.instance;

  constructor(entry: Entry<SheetArgs, boolean>) {
    const { args, life } = entry;
    this.page = args.startsWithBag ? "bag" : "gift";
    this.offer = new Loaded(life, loadOffer, lastOffer());
    this.receivers = new Receivers(this.#room ? getGiftUsers(this.#room) : [], args.uid);
    this.send = new Attempt(async () => {
      if (!(await this.#pay(life))) return;
      Toast.show(R.string("reward_suc"), { position: "bottom" });
      loadOffer().catch(() => {}); // the next sheet must not begin with what is gone
      entry.close(true);
    });
    makeAutoObservable(this, { offer: false, receivers: false, send: false }, { autoBind: true });
    reaction(() => Session.getString("_money"), this.offer.refresh, { signal: life });
  }

  get gift(): Gift | undefined {
    const gifts = this.offer.value?.gifts;
    return this.tapped ? gifts?.find(({ id }) => id === this.tapped) : gifts?.[0];
  }

  choose(id: number) {
    this.tapped = id;
  }

  show(page: string) {
    this.page = page as GiftPage;
  }

  async chooseCount() {
    const items = R.array("gift_num_array").map((label, index) => ({ label, count: counts[index] ?? 1 }));
    const chosen = await RadioBottomSheet.show(items, { title: R.string("please_select_num") });
    if (chosen) this.setCount(chosen.count);
  }

  setCount(count: number) {
    this.count = count;
  }

  /** From the balance where it is enough. What that refuses may be paid in another way, for the same choice. */
  async #pay(life: AbortSignal): Promise<boolean> {
    const { gift, count, receivers } = this;
    if (!gift || !this.#room) return false;
    if (!receivers.uids.length) {
      Toast.show(R.string("please_selecet_a_target_at_least"));
      return false;
    }
    const purchase = purchaseOf({
      gift,
      count,
      receivers,
      rid: this.#room.rid,
      position: this.#room.position?.position ?? -1,
    });
    const { pay } = getManager("pay");
    const isCovered = isHeld(gift, count * receivers.uids.length) || (this.offer.value?.balance ?? 0) >= purchase.money;
    if (isCovered && (await pay({ ...purchase, way: "available" }, life))) return true;
    return !life.aborted && pay(purchase, life);
  }
}
