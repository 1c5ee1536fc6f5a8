/*
 * Supplies the user's own tab with its entries and lets them, like the profile, open only after
 * `ensureLogin` has agreed.
 */
import { makeAutoObservable } from "mobx";
import { getManager } from "../../base/managers";
import { DataRepository } from "../../base/session/DataRepository";
import { Session } from "../../base/session/Session";
import { ensureLogin } from "../../kit/login/ensureLogin";
import { type MineItem, mineItems } from "./mineItems";

export class MineModel {
  constructor() {
    // The view passes `openProfile` on as a bare function, which works only because `autoBind`
    // keeps `this`.
    makeAutoObservable(this, {}, { autoBind: true });
    DataRepository.sync("money", "orderservice", "idcard", "mobile", "point", "setting", "alipay", "bankcard", "banner");
  }

  get items() {
    return mineItems();
  }

  async open(item: MineItem) {
    if (ensureLogin()) await item.open();
  }

  openProfile() {
    if (ensureLogin()) getManager("personaldata").openImageScreen(Session.uid);
  }
}
