import { makeAutoObservable } from "mobx";
import { clock } from "../../base/clock";
import { getManager } from "../../base/managers";
import { Config, setting } from "../../base/phone/Config";
import { Util } from "../../base/phone/Util";
import { Session } from "../../base/session/Session";
import { Toast } from "../../kit/dialogs/Toast";
import { AsyncAction } from "../../kit/loading/AsyncAction";
import { Query } from "../../kit/loading/Query";
import type { SectionArgs } from "../../kit/page/LazySection";
import { userRelations } from "../../link/userRelations";
import { loadSuggestedGiftStock, type SuggestedGiftStock } from "./barApi";
import { R } from "./R";
import { type SuggestionKind, suggestionFor } from "./suggestionFor";

/** When a suggestion about a person was closed on this phone, in milliseconds. */
const closedAt = (offer: SuggestionKind, uid: number) => setting(`UserRelaction.${offer}.${uid}`, { of: "phone", secret: false });
/** The older key of the same setting, which also contained the user's own id. */
const closedBefore = (offer: SuggestionKind, by: number, uid: number) =>
  setting(`UserRelaction.${offer}.${by}.${uid}`, { of: "phone", secret: false });

/** Suggests one next step with a person, while the two have no open order. */
export class SuggestionsModel {
  readonly follow = new AsyncAction(async () => {
    await userRelations.follow(this.peer.uid);
    await this.close("Friend");
    Toast.show(R.string("chat_has_followed"));
  });
  readonly #life: AbortSignal;
  #stock: Query<SuggestedGiftStock> | undefined;

  constructor(
    readonly peer: SectionArgs["chat/top"],
    life: AbortSignal,
  ) {
    this.#life = life;
    makeAutoObservable(this, { peer: false, follow: false, stock: false }, { autoBind: true });
  }

  get offer(): SuggestionKind | undefined {
    const { uid, follows, guards, skill } = this.peer;
    if (follows === undefined || guards === undefined || Util.isAndroidVerify) return undefined;
    const at = (offer: SuggestionKind) =>
      Config.getInt(this.#keyOf(offer)) || Config.getInt(closedBefore(offer, Session.uid, uid));
    const closed = { Friend: at("Friend"), Order: at("Order"), Gift: at("Gift"), Defend: at("Defend") };
    return suggestionFor({ follows, guards, hasSkill: !!skill?.cid, closed, now: clock.now, isReview: Util.isVerify });
  }

  /** The gifts of this kind in the user's bag, loaded once the suggestion is shown. Undefined if that fails. */
  get stock() {
    this.#stock ??= new Query(this.#life, loadSuggestedGiftStock);
    return this.#stock.value;
  }

  #keyOf = (offer: SuggestionKind) => closedAt(offer, this.peer.uid);

  close = (offer: SuggestionKind) => Config.set(this.#keyOf(offer), `${clock.now}`);

  async guard() {
    const isGuard = await getManager("main").openUserDefendBuyShowModalBottomSheet({ uid: this.peer.uid });
    if (isGuard) await this.close("Defend");
  }
}
