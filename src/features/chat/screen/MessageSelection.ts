/*
 * Keeps the ids picked in a chat. Removal deletes them through Im first and takes them out of the
 * shown lines only if that succeeds.
 */
import { makeAutoObservable, observable } from "mobx";
import type { ChatLines } from "../../../link/im/ChatLines";
import { Im } from "../../../link/im/Im";

/** Selects messages to delete them together. */
export class MessageSelection {
  isOn = false;
  readonly ids = observable.set<number>();

  constructor(readonly lines: ChatLines) {
    makeAutoObservable(this, { lines: false, ids: false }, { autoBind: true });
  }

  start(id: number) {
    this.ids.replace([id]);
    this.isOn = true;
  }

  toggle(id: number) {
    if (!this.ids.delete(id)) this.ids.add(id);
  }

  end() {
    // The ids stay in the set; the next start replaces them.
    this.isOn = false;
  }

  async remove() {
    const ids = [...this.ids];
    this.end();
    if (ids.length && (await Im.deleteMessages(ids))) this.lines.remove(ids);
  }
}
