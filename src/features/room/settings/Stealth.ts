import { ask } from "../../../base/ask";
import { toInt, toMap } from "../../../base/read";
import { Session } from "../../../base/Session";
import { Loaded } from "../../../kit/Loaded";
import { xhrAutoError } from "../roomApi";

/** People of rank may come and go unseen. */
export class Stealth {
  readonly #offer: Loaded<number> | undefined;

  constructor(
    readonly rid: number,
    life: AbortSignal,
  ) {
    const load = async (signal: AbortSignal) => toInt(toMap(await ask("room/getroomstealth", { form: { rid }, signal })).stealth);
    if (Session.title >= 3) this.#offer = new Loaded(life, load);
  }

  /** What the service would let him do now. */
  get offer(): "hide" | "show" | undefined {
    return ([undefined, "show", "hide"] as const)[this.#offer?.value ?? 0];
  }

  async set(hide: boolean) {
    if (await xhrAutoError("room/roomstealth", { rid: this.rid, hide: hide ? 1 : 0 })) await this.#offer?.reload();
  }
}
