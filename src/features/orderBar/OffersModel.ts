import { makeAutoObservable } from "mobx";
import { clock } from "../../base/clock";
import { getManager } from "../../base/managers";
import { Config, setting } from "../../base/phone/Config";
import { Util } from "../../base/phone/Util";
import { Session } from "../../base/session/Session";
import { Toast } from "../../kit/dialogs/Toast";
import { Attempt } from "../../kit/loading/Attempt";
import { Loaded } from "../../kit/loading/Loaded";
import type { Places } from "../../kit/page/Section";
import { relations } from "../../link/Relations";
import { loadStock, type Stock } from "./barApi";
import { type Offer, offerFor } from "./offerFor";
import { R } from "./R";

/** When an offer about somebody was closed on this phone, in milliseconds. */
const closedAt = (offer: Offer, uid: number) => setting(`UserRelaction.${offer}.${uid}`, { of: "phone", secret: false });
/** The same by one account: phones wrote that once. */
const closedBefore = (offer: Offer, by: number, uid: number) =>
  setting(`UserRelaction.${offer}.${by}.${uid}`, { of: "phone", secret: false });

/** Invites to one next step with somebody with whom no order is open. */
export class OffersModel {
  readonly follow = new Attempt(async () => {
    await relations.follow(this.peer.uid);
    await this.close("Friend");
    Toast.show(R.string("chat_has_followed"));
  });
  readonly #life: AbortSignal;
  #stock: Loaded<Stock> | undefined;

  constructor(
    readonly peer: Places["chat/top"],
    life: AbortSignal,
  ) {
    this.#life = life;
    makeAutoObservable(this, { peer: false, follow: false, stock: false }, { autoBind: true });
  }

  get offer(): Offer | undefined {
    const { uid, follows, guards, skill } = this.peer;
    if (follows === undefined || guards === undefined || Util.isAndroidVerify) return undefined;
    const at = (offer: Offer) => Config.getInt(this.#keyOf(offer)) || Config.getInt(closedBefore(offer, Session.uid, uid));
    const closed = { Friend: at("Friend"), Order: at("Order"), Gift: at("Gift"), Defend: at("Defend") };
    return offerFor({ follows, guards, hasSkill: !!skill?.cid, closed, now: clock.now, isReview: Util.isVerify });
  }

  /** Asked for once the gift is offered. Without an answer the offer stands there alone. */
  get stock() {
    this.#stock ??= new Loaded(this.#life, loadStock);
    return this.#stock.value;
  }

  #keyOf = (offer: Offer) => closedAt(offer, this.peer.uid);

  close = (offer: Offer) => Config.set(this.#keyOf(offer), `${clock.now}`);

  async guard() {
    const isGuard = await getManager("main").openUserDefendBuyShowModalBottomSheet({ uid: this.peer.uid });
    if (isGuard) await this.close("Defend");
  }
}
