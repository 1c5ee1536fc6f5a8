import { makeAutoObservable } from "mobx";
import { eventCenter } from "../../base/events";
import type { TabItem } from "../../base/managers";
import { PagedList } from "../../kit/lists/PagedList";
import { R } from "./R";
import { loadRooms, type RoomItem } from "./roomListApi";

const usual = (): TabItem[] => [
  { type: "newActive", name: R.string("room_config_hot") },
  { type: "radio", name: R.string("room_config_radio") },
  { type: "joy", name: R.string("room_config_joy") },
  { type: "order", name: R.string("room_config_order") },
  { type: "cp", name: R.string("room_config_cp") },
  { type: "auto", name: R.string("room_config_chat") },
];

/** Lists of rooms side by side, one for each kind. */
export class RoomListModel {
  at: string;
  readonly tabs: readonly TabItem[];
  readonly #life: AbortSignal;
  readonly #lists = new Map<string, PagedList<RoomItem>>();
  readonly #visited = new Set<string>();

  constructor(life: AbortSignal, tabs = usual()) {
    this.tabs = tabs;
    this.at = tabs[0]?.type ?? "";
    this.#visited.add(this.at);
    this.#life = life;
    makeAutoObservable(this, { tabs: false, list: false }, { autoBind: true });
    eventCenter.addListener("System.Verify.Changed", () => this.#lists.forEach((list) => void list.reload()), life);
  }

  reload() {
    this.#lists.get(this.at)?.reload();
  }

  /** Returns a list, which loads when it is first shown. One response has all its rooms. */
  list(type: string) {
    const load = async (_: number, signal: AbortSignal) => ({ rows: await loadRooms(type, signal), more: false });
    const list = this.#lists.get(type) ?? new PagedList<RoomItem>(this.#life, load, ({ rid }) => rid);
    this.#lists.set(type, list);
    return list;
  }

  /** Shows a list, and reloads it unless it is shown for the first time. */
  selectPage(type: string) {
    this.at = type;
    if (this.#visited.has(type)) this.reload();
    this.#visited.add(type);
  }
}
