import { makeAutoObservable } from "mobx";
import type { ChatBarModel } from "../bar/ChatBarModel";
import { OwnEmotes } from "./OwnEmotes";

export class EmotePanelModel {
  page = "emoji";
  readonly own: OwnEmotes;

  constructor(
    readonly bar: ChatBarModel,
    life: AbortSignal,
  ) {
    this.own = new OwnEmotes(life);
    makeAutoObservable(this, { bar: false, own: false }, { autoBind: true });
  }

  selectPage(page: string) {
    this.page = page;
  }

  show(page: string) {
    this.page = page;
    if (page === "favorite") this.own.load();
  }
}
