import { makeAutoObservable, observableRef, runInAction } from "mobx";
import { getManager, type ListTabHeadItem } from "../../../base/managers";
import { isOutcomeUnknown } from "../../../base/requests/XhrError";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { ensureLogin } from "../../../kit/login/ensureLogin";
import { abortIfLeft } from "../../../toolkit/abortIfLeft";
import { anySignal } from "../../../toolkit/anySignal";
import { sleep } from "../../../toolkit/timers";
import { R } from "../R";
import { CityLocator } from "./CityLocator";
import { CompanionListsModel } from "./CompanionListsModel";
import { findOrderRoom } from "./companionsApi";

/** How long a category must be chosen before it loads, because a scrolling user passes many. */
const pause = 500;

export class CompanionTabsModel {
  readonly tabs: readonly ListTabHeadItem[];
  /** The lists of the chosen category. */
  lists: CompanionListsModel | undefined = undefined;
  readonly order = new AsyncAction(() => this.#order());
  readonly #life: AbortSignal;
  readonly #city = new CityLocator();
  #chosen: ListTabHeadItem | undefined;
  /** Aborted when another category is chosen. */
  #choice = new AbortController();

  constructor(tabs: readonly ListTabHeadItem[], life: AbortSignal) {
    this.tabs = tabs;
    this.#life = life;
    makeAutoObservable(this, { tabs: false, order: false, lists: observableRef }, { autoBind: true });
    this.#chosen = tabs[0];
    this.#show();
  }

  reload() {
    this.lists?.reload();
  }

  async select(index: number) {
    const tab = this.tabs[index];
    if (!tab || tab === this.#chosen) return;
    this.#chosen = tab;
    this.#choice.abort();
    this.#choice = new AbortController();
    await sleep(pause, anySignal(this.#life, this.#choice.signal)).then(
      () => runInAction(() => this.#show()),
      () => {}, // another category was chosen meanwhile
    );
  }

  #show() {
    if (this.#chosen)
      this.lists = new CompanionListsModel(this.#chosen.cid, this.#city, anySignal(this.#life, this.#choice.signal));
  }

  async #order() {
    if (!this.#chosen || !ensureLogin()) return;
    const asked = findOrderRoom(this.#chosen.cid).catch((error: Error) => {
      // a refusal comes with a text for the user, a failed connection does not
      throw isOutcomeUnknown(error) ? new Error(R.string("netword_exception_retry") + error) : error;
    });
    const rid = await abortIfLeft(asked);
    if (rid > 0) getManager("room").openChatRoomScreenShow(rid);
  }
}
