import { makeAutoObservable, observable, reaction } from "mobx";
import { PagedList } from "../../../kit/lists/PagedList";
import { RankingPrivacy } from "../../../kit/people/RankingPrivacy";
import type { Entry } from "../../../toolkit/PageStack";
import { ChatRoomData } from "../session/ChatRoomData";
import {
  createWeekRankingLoader,
  loadGiftLog,
  loadGiftPairs,
  loadManagerLog,
  loadManagers,
  loadOnlineVisitors,
  loadRoomBans,
  loadRoomGuards,
  loadRoomNobles,
} from "./adminApi";
import { type AdminTabName, tabsFor } from "./tabsFor";

type Load = (asked: { rid: number; signal: AbortSignal }) => Promise<object[] | { rows: object[]; hides?: boolean | undefined }>;

const loads: Record<AdminTabName, Load> = {
  online: loadOnlineVisitors,
  package: loadGiftLog,
  log: loadManagerLog,
  admin: loadManagers,
  forbidden: loadRoomBans,
  week: createWeekRankingLoader("week"),
  charm_week: createWeekRankingLoader("charm_week"),
  sweet: loadGiftPairs,
  defend: loadRoomGuards,
  vip: loadRoomNobles,
};

export type IndexedRow = object & { place: number };

/** Key of a row: the user id where it is unique, else the index (log entries, pairs and hidden users). */
const keyOf = (row: IndexedRow) => ("uid" in row && row.uid && !("to" in row) ? `uid ${row.uid}` : row.place);

/** People in a room and what they did there: rankings for all users, other lists for managers. */
export class RoomAdminModel {
  readonly rid: number;
  /** The seat that a person is chosen for, or -1. */
  readonly pos: number;
  /** Undefined when the user is in another room or in none. */
  readonly room: ChatRoomData | undefined;
  chosen: AdminTabName | undefined = undefined;
  /** Lists of the tabs that have been opened. */
  readonly lists = observable.map<AdminTabName, PagedList<IndexedRow>>({}, { deep: false });
  readonly hiding: RankingPrivacy;
  readonly #life: AbortSignal;
  readonly #wasSeen = new Set<AdminTabName>();

  constructor({ args, life }: Pick<Entry<{ rid: number; pos?: number }>, "args" | "life">) {
    this.rid = args.rid;
    this.pos = args.pos ?? -1;
    this.#life = life;
    const { instance } = ChatRoomData;
    this.room = instance?.rid === args.rid ? instance : undefined;
    this.hiding = new RankingPrivacy(args.rid, () => this.refresh());
    makeAutoObservable(this, { room: false, lists: false, hiding: false }, { autoBind: true });
    reaction(() => this.tabs.join(), this.#follow, { signal: life, fireImmediately: true });
  }

  /** The tabs that the user's rights allow. */
  get tabs() {
    return tabsFor(this.room?.purview ?? "normal", this.room?.config);
  }
  get at(): AdminTabName {
    return this.tabs.find((tab) => tab === this.chosen) ?? this.tabs[0] ?? "week";
  }

  /**
   * Called when a tab has stopped moving. Refreshes its list from the second visit on, not counting a first visit that skipped
   * other tabs.
   */
  selectPage(tab: AdminTabName) {
    const jumped = Math.abs(this.tabs.indexOf(tab) - this.tabs.indexOf(this.at)) > 1;
    const isNew = !this.lists.has(tab);
    this.chosen = tab;
    this.#open(tab);
    if (isNew && jumped) return;
    if (this.#wasSeen.has(tab)) this.refresh();
    this.#wasSeen.add(tab);
  }

  refresh() {
    this.lists.get(this.at)?.refresh();
  }

  /** Drops the lists that the user may no longer see. */
  #follow = () => {
    for (const tab of this.lists.keys()) if (!this.tabs.includes(tab)) this.lists.delete(tab);
    this.#open(this.at);
  };

  #open(tab: AdminTabName) {
    if (this.lists.has(tab)) return;
    const load = async (_: number, signal: AbortSignal) => {
      const answer = await loads[tab]({ rid: this.rid, signal });
      const { rows, hides } = "rows" in answer ? answer : { rows: answer };
      if (hides !== undefined) this.hiding.know(hides);
      return { rows: rows.map((row, index) => ({ ...row, place: index + 1 })), more: false };
    };
    this.lists.set(tab, new PagedList(this.#life, load, keyOf));
  }
}
