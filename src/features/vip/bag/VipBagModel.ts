import { makeAutoObservable, runInAction } from "mobx";
import { getManager } from "../../../base/managers";
import { type BagItem, boxGradeOf } from "../../../kit/bag/BagItem";
import { consumeOrWear } from "../../../kit/bag/consumeOrWear";
import { closedBoxText } from "../../../kit/bag/missingKeysPurchase";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import type { Query } from "../../../kit/loading/Query";
import type { Entry } from "../../../toolkit/PageStack";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { stack } from "../../../toolkit/stack";
import type { VipTabName } from "../MallModel";
import type { Mall } from "../vipApi";
import { type VipBagAction, vipBagActionsFor } from "./vipBagActionsFor";

/** The chosen thing in the bag, and what is done with it. */
export class VipBagModel {
  /** Unset until the user taps a thing. Until then the first one is chosen. */
  tapped?: BagItem;
  wanted = 1;
  /** Whether the chosen thing may be gone after a lost response. No other one is chosen in its place then. */
  isUnsure = false;
  /** Runs one action at a time. */
  readonly doing: AsyncAction<[act: VipBagAction]>;

  constructor(
    readonly mall: Query<Mall>,
    readonly page: Entry<{ initialTab: number }>,
    readonly show: (tab: VipTabName) => void,
  ) {
    this.doing = new AsyncAction((act) => this.#do(act));
    makeAutoObservable(this, { mall: false, page: false, show: false, doing: false }, { autoBind: true });
  }

  get items(): BagItem[] {
    return this.mall.value?.bag ?? [];
  }
  /** The chosen thing, or the first one once it is used up. Also found by `cid`, as the first use may change the id. */
  get item(): BagItem | undefined {
    const { items, tapped } = this;
    return (
      items.find(({ id }) => id === tapped?.id) ??
      items.find(({ cid }) => cid === tapped?.cid) ??
      (this.isUnsure ? undefined : items[0])
    );
  }
  /** How many are used at once; 1 for a thing without a stepper. */
  get count() {
    const { item } = this;
    return item && vipBagActionsFor(item)?.isCounted ? Math.max(1, Math.min(this.wanted, item.count)) : 1;
  }

  choose(item: BagItem) {
    const { type } = item;
    this.tapped = item;
    this.isUnsure = false;
    if (type === "box" || type === "key") this.#openBox(item);
  }
  setCount(count: number) {
    this.wanted = count;
  }

  #openBox(item: BagItem): SafePromise;
  async #openBox(item: BagItem) {
    const grade = boxGradeOf(item);
    if (!grade) return Toast.show(closedBoxText());
    await stack.push("/openBox", { cid: item.cid, grade, balance: this.mall.value?.balance ?? 0 });
    this.mall.refresh();
  }

  async #do(act: VipBagAction) {
    const { item, count } = this;
    if (!item) return;
    if (act === "go") return this.#goToUse(item);
    if (act === "send") return getManager("gift").openSendGift({ cid: item.id, name: item.name, num: count });
    this.tapped = item;
    this.isUnsure = true;
    try {
      Toast.show(await consumeOrWear(act, item, count));
      runInAction(() => (this.isUnsure = false));
    } finally {
      this.mall.refresh();
    }
  }

  /** Opens the page on which the coupon can be used. */
  #goToUse({ couponType }: BagItem) {
    if (couponType === "title") this.show("title");
    if (couponType === "key") this.show("mall");
    if (couponType === "defend") getManager("main").openMessageScreen();
    if (couponType !== "gift" && couponType !== "radio-defend") return;
    this.page.close();
    getManager("rank").showRoomList();
  }
}
