import { makeAutoObservable, runInAction } from "mobx";
import { Session } from "../../../../../base/session/Session";
import { showError, Toast } from "../../../../../kit/dialogs/Toast";
import type { Entry } from "../../../../../toolkit/PageStack";
import { runWithPulse } from "../../../../../toolkit/runWithPulse";
import type { ChatRoomData } from "../../../session/ChatRoomData";
import type { PlayerSnapshot } from "../people";
import { R } from "../R";
import type { WolfGame } from "../WolfGame";
import { wolfApi } from "../wolfApi";
import { type CountdownArgs, startDialogCountdown } from "./startDialogCountdown";

export interface KillDialogArgs extends CountdownArgs {
  room: ChatRoomData;
  users: PlayerSnapshot[];
  wolves: PlayerSnapshot[];
  game: Pick<WolfGame, "kills">;
  count: number;
}

/** The wolves' choice. Each tap is sent at once and shown to the others, and a second one takes it back. */
export class KillModel {
  /** This user's last tap, until the service confirms it. */
  chosen: number | undefined;
  readonly whole: number;
  readonly #entry: Entry<KillDialogArgs>;
  #turn: Promise<unknown> = Promise.resolve();

  constructor(entry: Entry<KillDialogArgs>) {
    this.#entry = entry;
    this.chosen = this.#told;
    this.whole = startDialogCountdown(entry, () => entry.close(), true);
    makeAutoObservable(this, { whole: false, args: false }, { autoBind: true });
  }

  get args() {
    return this.#entry.args;
  }
  /** This user's choice as the service knows it. */
  get #told() {
    return this.args.game.kills.find(({ uid }) => uid === Session.uid)?.target;
  }

  /** The seats of the wolves who want this player. */
  huntersOf(uid: number) {
    return this.args.game.kills.filter(({ target }) => target === uid).map(({ wolf }) => wolf);
  }

  /** Sends taps one after the other, so that the last one counts. */
  tap(uid: number) {
    const { room, count } = this.args;
    const chosen = this.chosen === uid ? undefined : uid;
    this.chosen = chosen;
    const send = () => wolfApi.kill(room.rid, uid, chosen !== undefined, count);
    const undo = (error: unknown) => {
      if (this.chosen === chosen) runInAction(() => (this.chosen = this.#told));
      if (this.#told !== chosen) showError(error); // otherwise only the response was lost
    };
    this.#turn = runWithPulse(() => this.#turn.then(send).catch(undo));
  }

  async switchMicrophone() {
    const { voice, position } = this.args.room;
    if (position?.forbidden) Toast.show(R.string("room_cant_open_while_close_mic"));
    else await voice.toggle();
  }

  close() {
    this.#entry.close();
  }
}
