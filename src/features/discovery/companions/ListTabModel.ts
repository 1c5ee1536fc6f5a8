/*
 * Keeps the chosen category and the `ListModel` that belongs to it. The constructor shows the
 * first tab at once, while `select` waits for a pause before it replaces `lists`. All categories
 * share one `#city`, but each choice has its own abort controller, whose signal goes into the
 * lists made for it. `order` looks for a room for the chosen category and opens it.
 */
import { makeAutoObservable, observableRef, runInAction } from "mobx";
import { getManager, type ListTabHeadItem } from "../../../base/managers";
import { isLost } from "../../../base/requests/XhrError";
import { Attempt } from "../../../kit/loading/Attempt";
import { requireLogin } from "../../../kit/login/requireLogin";
import { inPlace } from "../../../toolkit/inPlace";
import { joined } from "../../../toolkit/signals";
import { sleep } from "../../../toolkit/timers";
import { R } from "../R";
import { findOrderRoom } from "./companionsApi";
import { ListModel } from "./ListModel";
import { OwnCity } from "./OwnCity";

/** Who looks through the categories passes many of them. */
const pause = 500;

export class ListTabModel {
  readonly tabs: readonly ListTabHeadItem[];
  /** Of the chosen category. */
  lists: ListModel | undefined = undefined;
  readonly order = new Attempt(() => this.#order());
  readonly #life: AbortSignal;
  readonly #city = new OwnCity();
  #chosen: ListTabHeadItem | undefined;
  /** Ends with the category. */
  #choice = new AbortController();

  constructor(tabs: readonly ListTabHeadItem[], life: AbortSignal) {
    this.tabs = tabs;
    this.#life = life;
    // `autoBind` lets views pass methods such as `select` on as plain callbacks.
    makeAutoObservable(this, { tabs: false, order: false, lists: observableRef }, { autoBind: true });
    // Without tabs this is undefined, and `lists` stays undefined too.
    this.#chosen = tabs[0];
    this.#show();
  }

  reload() {
    this.lists?.list(this.lists.at).reload();
  }

  async select(index: number) {
    const tab = this.tabs[index];
    // Ignores an index outside the tabs and a repeated choice, which would otherwise abort the
    // lists on show.
    if (!tab || tab === this.#chosen) return;
    this.#chosen = tab;
    // Abort the old controller before replacing it. If B and then C are chosen within 500 ms, this
    // ends B's wait, and only C gets lists.
    this.#choice.abort();
    this.#choice = new AbortController();
    await sleep(pause, joined(this.#life, this.#choice.signal)).then(
      () => runInAction(() => this.#show()),
      () => {}, // chosen on
    );
  }

  #show() {
    if (this.#chosen) this.lists = new ListModel(this.#chosen.cid, this.#city, joined(this.#life, this.#choice.signal));
  }

  async #order() {
    if (!this.#chosen || !requireLogin()) return;
    const asked = findOrderRoom(this.#chosen.cid).catch((error: Error) => {
      // the service says itself why it refuses
      throw isLost(error) ? new Error(R.string("netword_exception_retry") + error) : error;
    });
    const rid = await inPlace(asked);
    // Opens a room only for an id above 0.
    if (rid > 0) getManager("room").openChatRoomScreenShow(rid);
  }
}
