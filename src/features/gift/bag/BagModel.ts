import { makeAutoObservable } from "mobx";
import { getManager } from "../../../base/managers";
import type { BagItem } from "../../../kit/bag/BagItem";
import { useItem, wearItem } from "../../../kit/bag/bagApi";
import { Toast } from "../../../kit/dialogs/Toast";
import { Attempt } from "../../../kit/loading/Attempt";
import type { GiftPlace } from "../GiftSheetModel";
import { R } from "../R";
import type { Act } from "./footOf";
import { openFromBag } from "./openFromBag";

const most = 99;

/** What is chosen in the bag, and what becomes of it. */
export class BagModel {
  /** The id of what was tapped. Empty: nothing yet, and the first thing is meant. */
  tapped = "";
  /** 0: as many as can be used at once. */
  wanted = 0;
  /** One thing is done at a time. */
  readonly doing: Attempt<[act: Act]>;
  readonly place: GiftPlace;

  constructor(place: GiftPlace) {
    this.place = place;
    this.doing = new Attempt((act) => this.#do(act));
    makeAutoObservable(this, { place: false, doing: false }, { autoBind: true });
  }

  get items(): BagItem[] {
    return this.place.offer.value?.bag ?? [];
  }

  get item(): BagItem | undefined {
    return this.tapped ? this.items.find(({ id }) => id === this.tapped) : this.items[0];
  }

  get largest() {
    return Math.min(Math.max(this.item?.most ?? 1, 1), most);
  }

  get count() {
    return Math.min(this.wanted || this.largest, this.largest);
  }

  get hasLess() {
    return this.count > 1;
  }

  /** Experience is used at once: its number can only be lowered. */
  get hasMore() {
    return this.count < this.largest && this.item?.type !== "exp";
  }

  choose(id: string) {
    this.tapped = id;
    this.wanted = 0;
  }

  less() {
    if (this.hasLess) this.wanted = this.count - 1;
  }

  more() {
    if (this.hasMore) this.wanted = this.count + 1;
  }

  async #do(act: Act) {
    const { item, count, place } = this;
    if (!item) return;
    this.choose(item.id); // when it is used up, nothing else takes its place under the finger
    this.wanted = count;
    try {
      if (act === "open" || act === "openOne") await openFromBag(item, act === "open" ? count : 1, place);
      else if (act === "give") await getManager("gift").openSendGift({ cid: Number(item.id), name: item.name, num: count });
      else Toast.show(await this.#change(act, item, count));
    } finally {
      if (!place.life.aborted) place.offer.refresh();
    }
  }

  /** Gives the words for what is done. */
  async #change(act: "use" | "wear" | "takeOff", { id, name }: BagItem, count: number): Promise<string> {
    if (act === "use") await useItem(id, count);
    else await wearItem(id, act === "wear");
    if (act === "use") return name + R.string("become_effective");
    return R.string(act === "wear" ? "you_have_put_on" : "you_have_discharge") + name;
  }
}
