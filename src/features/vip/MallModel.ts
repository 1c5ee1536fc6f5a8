import { makeAutoObservable, reaction } from "mobx";
import { eventCenter } from "../../base/events";
import { Util } from "../../base/phone/Util";
import { Session } from "../../base/session/Session";
import { Query } from "../../kit/loading/Query";
import type { Entry } from "../../toolkit/PageStack";
import { VipBagModel } from "./bag/VipBagModel";
import { ShopModel } from "./shop/ShopModel";
import { TitlesModel } from "./title/TitlesModel";
import { loadMall, type Mall } from "./vipApi";

export type VipTabName = "bag" | "mall" | "title" | "vip";

/** The tabs, without noble titles while a store reviews this build. */
const tabs = (): VipTabName[] => (Util.isVerify ? ["bag", "mall", "vip"] : ["bag", "mall", "title", "vip"]);

/** The models of the mall's tabs. They live as long as the mall, so a purchase can finish on another tab. */
export class MallModel {
  at: VipTabName;
  readonly tabs = tabs();
  readonly mall: Query<Mall>;
  readonly bag: VipBagModel;
  readonly shop: ShopModel;
  readonly titles: TitlesModel;

  constructor(entry: Entry<{ initialTab: number }>) {
    const { args, life } = entry;
    this.at = this.tabs[args.initialTab] ?? "bag";
    this.mall = new Query(life, loadMall);
    this.bag = new VipBagModel(this.mall, entry, this.show);
    this.shop = new ShopModel(this.mall, life);
    this.titles = new TitlesModel(this.mall, life);
    makeAutoObservable(this, { tabs: false, mall: false, bag: false, shop: false, titles: false, show: false });
    eventCenter.addListener("Navigator.Page.Pop", (page) => page === "/vip" && this.mall.refresh(), life);
    // the balance has changed, or another account is logged in
    reaction(() => Session.getString("_money"), this.mall.refresh, { signal: life });
    reaction(() => Session.uid, this.mall.replace, { signal: life });
  }

  show = (tab: string) => {
    this.at = this.tabs.find((name) => name === tab) ?? this.at;
  };
}
