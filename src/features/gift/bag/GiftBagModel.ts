import { makeAutoObservable } from "mobx";
import type { Serial } from "../../../../wire/requestSchema";
import { getManager } from "../../../base/managers";
import type { BagItem } from "../../../kit/bag/BagItem";
import { consumeOrWear } from "../../../kit/bag/consumeOrWear";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import type { GiftSheetContext } from "../GiftSheetModel";
import type { GiftBagAction } from "./giftBagActionsFor";
import { openBoxesFromBag } from "./openBoxesFromBag";

const maxAtOnce = 99;

/** The selection in the bag, and the actions for it. */
export class GiftBagModel {
  /** The id of the tapped item. Empty: none yet, so the first one counts. */
  tapped: Serial = "";
  /** The chosen number. 0: as many as can be used at once. */
  wanted = 0;
  /** Runs one action at a time. */
  readonly doing: AsyncAction<[act: GiftBagAction]>;
  readonly place: GiftSheetContext;

  constructor(place: GiftSheetContext) {
    this.place = place;
    this.doing = new AsyncAction((act) => this.#do(act));
    makeAutoObservable(this, { place: false, doing: false }, { autoBind: true });
  }

  get items(): BagItem[] {
    return this.place.offer.value?.bag ?? [];
  }

  get item(): BagItem | undefined {
    return this.tapped ? this.items.find(({ id }) => id === this.tapped) : this.items[0];
  }

  get largest() {
    return Math.min(Math.max(this.item?.most ?? 1, 1), maxAtOnce);
  }

  get count() {
    return Math.min(this.wanted || this.largest, this.largest);
  }

  /** The highest number that can be chosen. For experience it is the chosen one, which can only be lowered. */
  get maxCount() {
    return this.item?.type === "exp" ? this.count : this.largest;
  }

  choose(id: Serial) {
    this.tapped = id;
    this.wanted = 0;
  }

  setCount(count: number) {
    this.wanted = count;
  }

  async #do(act: GiftBagAction) {
    const { item, count, place } = this;
    if (!item) return;
    this.choose(item.id); // keeps this item selected, so that no other one moves under the finger when it is used up
    this.wanted = count;
    try {
      if (act === "open" || act === "openOne") await openBoxesFromBag(item, act === "open" ? count : 1, place);
      else if (act === "give") await getManager("gift").openSendGift({ cid: item.id, name: item.name, num: count });
      else Toast.show(await consumeOrWear(act, item, count));
    } finally {
      if (!place.life.aborted) place.offer.refresh();
    }
  }
}
