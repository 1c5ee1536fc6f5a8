import { makeAutoObservable, observableRef, reaction } from "mobx";
import { Session } from "../../base/session/Session";
import { Query } from "../../kit/loading/Query";
import type { Entry } from "../../toolkit/PageStack";
import { ChatRoomData } from "../room/session";
import { GiftBagModel } from "./bag/GiftBagModel";
import { GivingModel } from "./GivingModel";
import { type GiftSheetData, lastOffer, loadGiftOffer } from "./giftApi";
import type { GiftSheetArgs } from "./register";

type PageName = "gift" | "bag";

/** What both pages of the sheet stand on. */
export interface GiftSheetContext extends GiftSheetArgs {
  offer: Query<GiftSheetData>;
  /** The room that it lies over. */
  room: ChatRoomData | undefined;
  life: AbortSignal;
  /** Closes the sheet, and no other page. `given`: somebody got a gift. */
  close(given?: boolean): void;
}

/** Gifts on one page, the user's bag on the other. A page that was left begins anew. */
export class GiftSheetModel {
  page: PageName;
  giving: GivingModel;
  bag: GiftBagModel;
  readonly place: GiftSheetContext;

  constructor({ args, life, close }: Entry<GiftSheetArgs, boolean>) {
    const { scene } = args;
    this.place = {
      ...args,
      life,
      offer: new Query(life, (signal) => loadGiftOffer(scene, signal), lastOffer(scene)),
      room: scene === "room" ? ChatRoomData.instance : undefined,
      close(given) {
        loadGiftOffer(scene).catch(() => {}); // the next sheet must not begin with what is gone
        close(given);
      },
    };
    this.page = args.startsWithBag ? "bag" : "gift";
    this.giving = new GivingModel(this.place);
    this.bag = new GiftBagModel(this.place);
    makeAutoObservable(this, { place: false, giving: observableRef, bag: observableRef }, { autoBind: true });
    reaction(() => Session.getString("_money"), this.place.offer.refresh, { signal: life });
  }

  /** A tap on its tab: the page is not in sight yet. */
  show(page: PageName) {
    if (page === this.page) return;
    this.page = page;
    this.#begin(page);
  }

  /** A finger has brought the page there: the other one is out of sight. */
  selectPage(page: string) {
    if (page === this.page) return;
    this.#begin(this.page);
    this.page = page as PageName;
  }

  #begin(page: PageName) {
    if (page === "gift") this.giving = new GivingModel(this.place);
    else this.bag = new GiftBagModel(this.place);
  }
}
