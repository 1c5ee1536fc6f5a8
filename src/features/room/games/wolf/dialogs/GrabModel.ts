import { makeAutoObservable, observableRef } from "mobx";
import type { Serial } from "../../../../../../wire/requestSchema";
import { getManager } from "../../../../../base/managers";
import { requestName } from "../../../../../base/requests/requestName";
import { Toast } from "../../../../../kit/dialogs/Toast";
import type { Entry } from "../../../../../toolkit/PageStack";
import { R } from "../R";
import type { PlayerRole } from "../roles";
import { type CountdownArgs, startDialogCountdown } from "./startDialogCountdown";

export interface RoleOffer {
  role: PlayerRole;
  /** In coins. */
  price: number;
}

export interface RoleBidArgs extends CountdownArgs {
  offers: RoleOffer[];
  rid: number;
  /** The game's id. */
  aid: Serial;
  /** Ends with the room, because the payment goes on after the dialog has closed. */
  life: AbortSignal;
}

/** The card for a random role. */
const random: RoleOffer = { role: "none", price: 0 };

export class GrabModel {
  readonly offers: RoleOffer[];
  readonly whole: number;
  chosen: RoleOffer | undefined = undefined;
  readonly #entry: Entry<RoleBidArgs>;

  constructor(entry: Entry<RoleBidArgs>) {
    this.#entry = entry;
    this.offers = [...entry.args.offers, random];
    this.whole = startDialogCountdown(entry, () => this.confirm(), true);
    makeAutoObservable(this, { chosen: observableRef, offers: false, whole: false, args: false }, { autoBind: true });
  }

  get args() {
    return this.#entry.args;
  }

  choose(offer: RoleOffer) {
    this.chosen = offer;
  }

  /** Bids for the chosen role, also when the time runs out. Only the player who gets the role pays for it. */
  confirm() {
    const { chosen } = this;
    const { rid, aid, life } = this.args;
    if (this.#entry.ended) return;
    this.#entry.close();
    if (!chosen) return Toast.show(R.string("room_wolf_server_random_identity"));
    const { role, price } = chosen;
    if (role === "none") return;
    // with the game's id, so that an unanswered bid of an earlier game is not taken for this one
    const about = requestName`wolf-role ${aid} ${role}`;
    getManager("pay").pay({ way: "available", type: "wolf-role", money: price * 100, params: { rid, role }, about }, life);
  }
}
