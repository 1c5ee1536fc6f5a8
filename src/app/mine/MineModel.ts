import { makeAutoObservable } from "mobx";
import { getManager } from "../../base/managers";
import { DataRepository } from "../../base/session/DataRepository";
import { Session } from "../../base/session/Session";
import { Attempt } from "../../kit/loading/Attempt";
import { requireLogin } from "../../kit/login/requireLogin";
import { type MineItem, mineItems } from "./mineItems";

export class MineModel {
  /** One thing at a time: a second tap while a sheet is on its way opens no second one. */
  readonly #opening = new Attempt(async (item: MineItem) => item.open());

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true });
    DataRepository.sync("money", "orderservice", "idcard", "mobile", "point", "setting", "alipay", "bankcard", "banner");
  }

  get items() {
    return mineItems();
  }

  open(item: MineItem) {
    if (requireLogin()) this.#opening.run(item);
  }

  openProfile() {
    if (requireLogin()) getManager("personaldata").openImageScreen(Session.uid);
  }
}
