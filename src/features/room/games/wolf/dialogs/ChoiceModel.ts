import { makeAutoObservable, observableRef } from "mobx";
import { showError } from "../../../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../../../kit/loading/AsyncAction";
import { noteIgnoredTap } from "../../../../../toolkit/noteIgnoredTap";
import type { Entry } from "../../../../../toolkit/PageStack";
import type { PlayerSnapshot } from "../people";
import { type CountdownArgs, startDialogCountdown } from "./startDialogCountdown";

export interface ChoiceDialogArgs extends CountdownArgs {
  title: string;
  /** The stamp on the chosen player. */
  stamp: string;
  note?: string;
  users: PlayerSnapshot[];
  /** `isLate`: the time ran out before the user has confirmed. */
  send(uid: number, isLate?: boolean): Promise<unknown>;
  /** Keeps the dialog open until the response arrives. The choice is also sent when the time runs out. */
  waits?: boolean;
}

/** The model of a dialog in which the user chooses a player, for his role's action or for a vote. */
export class ChoiceModel {
  chosen: PlayerSnapshot | undefined = undefined;
  readonly whole: number;
  readonly confirm: AsyncAction<[]>;
  readonly #entry: Entry<ChoiceDialogArgs>;

  constructor(entry: Entry<ChoiceDialogArgs>) {
    this.#entry = entry;
    this.confirm = new AsyncAction(async () => {
      if (entry.ended) return; // ignores a tap while the dialog closes
      const { waits, send } = this.args;
      const { chosen } = this;
      if (!waits) entry.close();
      try {
        if (chosen) await send(chosen.uid);
      } finally {
        entry.close();
      }
    });
    this.whole = startDialogCountdown(entry, () => this.#runOut());
    makeAutoObservable(this, { chosen: observableRef, confirm: false, whole: false, args: false }, { autoBind: true });
  }

  get args() {
    return this.#entry.args;
  }

  choose(user: PlayerSnapshot) {
    if (this.confirm.busy) return noteIgnoredTap("the last choice is still being sent");
    this.chosen = user;
  }

  giveUp() {
    this.#entry.close();
  }

  #runOut() {
    if (this.confirm.busy) return; // the dialog closes when the response arrives
    const { waits, send } = this.args;
    const { chosen } = this;
    this.#entry.close();
    if (waits && chosen) send(chosen.uid, true).catch(showError);
  }
}
