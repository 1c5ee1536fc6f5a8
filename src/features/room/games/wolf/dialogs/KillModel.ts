import { makeAutoObservable, observableRef, runInAction } from "mobx";
import { eventCenter } from "../../../../../base/events";
import { toInt, toItems } from "../../../../../base/read";
import { Session } from "../../../../../base/session/Session";
import { showError, Toast } from "../../../../../kit/dialogs/Toast";
import type { Entry } from "../../../../../toolkit/PageStack";
import type { ChatRoomData } from "../../../session/ChatRoomData";
import type { Person } from "../people";
import { R } from "../R";
import { wolfApi } from "../wolfApi";
import { keepTime, type Timed } from "./keepTime";

export interface Hunt extends Timed {
  room: ChatRoomData;
  users: Person[];
  wolves: Person[];
  /** Whom each wolf wants already, as the service tells it. */
  choices: unknown;
  count: number;
}

const readChoices = (choices: unknown) =>
  toItems(choices, ({ position, origin, target }) => ({
    wolf: toInt(position),
    uid: toInt(origin),
    target: toInt(target),
  }));

/** Each tap counts at once, and the other wolves see it. A second one takes it back. */
export class KillModel {
  choices: ReturnType<typeof readChoices>;
  /** As this user has tapped, until the service says it too. */
  chosen: number | undefined;
  readonly whole: number;
  readonly #entry: Entry<Hunt>;
  #turn: Promise<unknown> = Promise.resolve();

  constructor(entry: Entry<Hunt>) {
    this.#entry = entry;
    this.choices = readChoices(entry.args.choices);
    this.chosen = this.#told;
    this.whole = keepTime(entry, () => entry.close(), true);
    makeAutoObservable(this, { choices: observableRef, whole: false, args: false }, { autoBind: true });
    const hear = (told: unknown) => runInAction(() => (this.choices = readChoices(told)));
    eventCenter.addListener("room.game.wolf.killing", hear, entry.life);
  }

  get args() {
    return this.#entry.args;
  }
  /** Whom the service knows as this user's choice. */
  get #told() {
    return this.choices.find(({ uid }) => uid === Session.uid)?.target;
  }

  /** The seats of those who want him. */
  huntersOf(uid: number) {
    return this.choices.filter(({ target }) => target === uid).map(({ wolf }) => wolf);
  }

  /** One after the other, so that the last tap is what counts. */
  tap(uid: number) {
    const { room, count } = this.args;
    const chosen = this.chosen === uid ? undefined : uid;
    this.chosen = chosen;
    const send = () => wolfApi.kill(room.rid, uid, chosen !== undefined, count);
    const undo = (error: unknown) => {
      if (this.chosen === chosen) runInAction(() => (this.chosen = this.#told));
      if (this.#told !== chosen) showError(error); // else only its answer got lost
    };
    this.#turn = this.#turn.then(send).catch(undo);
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
