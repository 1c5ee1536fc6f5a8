import { makeAutoObservable } from "mobx";
import { getManager } from "../../base/managers";
import { DataRepository } from "../../base/session/DataRepository";
import { Session } from "../../base/session/Session";
import { requireLogin } from "../../kit/login/requireLogin";
import { type MineItem, mineItems } from "./mineItems";

export class MineModel {
  constructor() {
    makeAutoObservable(this, {}, { autoBind: true });
    DataRepository.sync("money", "orderservice", "idcard", "mobile", "point", "setting", "alipay", "bankcard", "banner");
  }

  get items() {
    return mineItems();
  }

  async open(item: MineItem) {
    if (requireLogin()) await item.open();
  }

  openProfile() {
    if (requireLogin()) getManager("personaldata").openImageScreen(Session.uid);
  }
}
