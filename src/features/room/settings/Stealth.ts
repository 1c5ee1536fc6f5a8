import { mayHide } from "../../../../wire/vip";
import { Session } from "../../../base/session/Session";
import { Loaded } from "../../../kit/loading/Loaded";
import { loadStealth, roomApi } from "../roomApi";

/** People of rank may come and go unseen. */
export class Stealth {
  readonly #offer: Loaded<number> | undefined;

  constructor(
    readonly rid: number,
    life: AbortSignal,
  ) {
    if (Session.title >= mayHide.inRooms) this.#offer = new Loaded(life, (signal) => loadStealth(rid, signal));
  }

  /** What the service would let him do now. */
  get offer(): "hide" | "show" | undefined {
    return ([undefined, "show", "hide"] as const)[this.#offer?.value ?? 0];
  }

  async set(hide: boolean) {
    await roomApi.hide(this.rid, hide);
    await this.#offer?.reload(); // also after a lost answer: others may see him no more
  }
}
