import { makeAutoObservable } from "mobx";
import type { Entry } from "../../../toolkit/PageStack";
import type { MediaViewerArgs } from "../register";
import { PictureModel } from "./PictureModel";

/** Pictures and videos, one at a time over the whole screen. */
export class ViewerModel {
  index: number;
  readonly items;

  constructor(readonly entry: Entry<MediaViewerArgs>) {
    const { source, index } = entry.args;
    this.index = index;
    this.items = source.map((item) =>
      item.type === "image" ? { ...item, picture: new PictureModel(item.path, entry.life) } : { ...item, picture: undefined },
    );
    makeAutoObservable(this, { entry: false, items: false }, { autoBind: true });
  }

  /** Called when a swipe has ended at this item. */
  selectPage(index: string) {
    this.index = Number(index);
  }

  close() {
    this.entry.leave();
  }
}
