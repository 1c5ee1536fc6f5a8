import { makeAutoObservable, observableRef, reaction } from "mobx";
import { Session } from "../../base/session/Session";
import { Query } from "../../kit/loading/Query";
import type { Entry } from "../../toolkit/PageStack";
import { ChatRoomData } from "../room/session";
import { GiftBagModel } from "./bag/GiftBagModel";
import { GivingModel } from "./GivingModel";
import { cachedGiftOffer, type GiftSheetData, loadGiftOffer } from "./giftApi";
import type { GiftSheetArgs } from "./register";

type PageName = "gift" | "bag";

/** The data that both pages of the sheet share. */
export interface GiftSheetContext extends GiftSheetArgs {
  offer: Query<GiftSheetData>;
  /** The room below the sheet, if any. */
  room: ChatRoomData | undefined;
  life: AbortSignal;
  /** Closes the sheet, and no other page. `given`: a gift was given. */
  close(given?: boolean): void;
}

/** The sheet with gifts on one page and the user's bag on the other. A page that was left loses its selection. */
export class GiftSheetModel {
  page: PageName;
  giving: GivingModel;
  bag: GiftBagModel;
  readonly place: GiftSheetContext;

  constructor({ args, life, close }: Entry<GiftSheetArgs, boolean>) {
    const { scene } = args;
    let loaded: GiftSheetData | undefined; // never the cached data, which may hold items that are used up
    const load = async (signal: AbortSignal) => {
      loaded = await loadGiftOffer(scene, signal, loaded);
      return loaded;
    };
    this.place = {
      ...args,
      life,
      offer: new Query(life, load, cachedGiftOffer(scene)),
      room: scene === "room" ? ChatRoomData.instance : undefined,
      close(given) {
        loadGiftOffer(scene).catch(() => {}); // updates the data that the next sheet starts with
        close(given);
      },
    };
    this.page = args.startsWithBag ? "bag" : "gift";
    this.giving = new GivingModel(this.place);
    this.bag = new GiftBagModel(this.place);
    makeAutoObservable(this, { place: false, giving: observableRef, bag: observableRef }, { autoBind: true });
    reaction(() => Session.getString("_money"), this.place.offer.refresh, { signal: life });
  }

  /** Opens a page after a tap on its tab. Resets it first, because it is not visible yet. */
  show(page: PageName) {
    if (page === this.page) return;
    this.page = page;
    this.#begin(page);
  }

  /** Called after a swipe to another page. Resets the one that was left, which is no longer visible. */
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
