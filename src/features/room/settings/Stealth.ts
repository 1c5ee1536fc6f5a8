import { minTitleToHide } from "../../../../wire/vip";
import { Session } from "../../../base/session/Session";
import { Query } from "../../../kit/loading/Query";
import { loadStealth, roomApi } from "../roomApi";

/** Lets users with a high title visit a room unseen. */
export class Stealth {
  readonly #offer: Query<number> | undefined;

  constructor(
    readonly rid: number,
    life: AbortSignal,
  ) {
    if (Session.title >= minTitleToHide.inRooms) this.#offer = new Query(life, (signal) => loadStealth(rid, signal));
  }

  /** The change that the service offers the user now. */
  get offer(): "hide" | "show" | undefined {
    return ([undefined, "show", "hide"] as const)[this.#offer?.value ?? 0];
  }

  async set(hide: boolean) {
    await roomApi.hide(this.rid, hide);
    await this.#offer?.reload(); // also after a lost response, as he may be hidden already
  }
}
