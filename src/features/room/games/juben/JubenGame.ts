import { makeAutoObservable, observableRef, reaction, runInAction } from "mobx";
import { jubenSearchNumber } from "../../../../../wire/juben";
import { toObject } from "../../../../base/read";
import { Session } from "../../../../base/session/Session";
import { ConfirmDialog } from "../../../../kit/dialogs/ConfirmDialog";
import { anySignal } from "../../../../toolkit/anySignal";
import type { ChatRoomData } from "../../session/ChatRoomData";
import type { RoomGame } from "../../session/games";
import { type Content, contentKindFor, createContent } from "./contents";
import { jubenApi, type SearchTurn } from "./jubenApi";
import { R } from "./R";
import { currentStepOf, isBeforeStart, readScript, type Script, sortByRole } from "./records";

/** The script game as one visitor sees it. It fills the page. */
export class JubenGame implements RoomGame {
  readonly hasAudience = true;
  readonly fillsPage = true;
  readonly endsWithPage = true;
  script: Script | undefined = undefined;
  content: Content | undefined = undefined;
  #step = new AbortController();

  constructor(
    readonly room: ChatRoomData,
    life: AbortSignal,
  ) {
    makeAutoObservable(this, { room: false, script: observableRef, content: observableRef }, { autoBind: true });
    const now = { signal: life, fireImmediately: true };
    const read = (config: unknown) =>
      runInAction(() => (this.script = config ? readScript(toObject(config), this.script) : undefined));
    reaction(() => room.data.get("ju_config"), read, now);
    const kind = () => this.script && contentKindFor(this.step, this.own !== undefined);
    reaction(
      () => `${kind()} ${this.script?.jid}`,
      () => this.#show(kind(), life),
      now,
    );
    const trace = ({ op }: Record<string, unknown>, name: string) => console.debug(`_dispatchProcessEvent ${name} ${op}`);
    room.events.addListener("room.game.juben", trace, life);
  }

  /** Opens the content of a new step. A refresh within a step changes nothing. */
  #show(kind: Content["kind"] | undefined, life: AbortSignal) {
    this.#step.abort();
    this.#step = new AbortController();
    const signal = anySignal(life, this.#step.signal);
    runInAction(() => (this.content = kind && createContent(kind, this, signal)));
  }

  get step() {
    return this.script && currentStepOf(this.script);
  }
  get isRunning() {
    return this.script !== undefined && !isBeforeStart(this.step);
  }
  /** The user's seat. */
  get own() {
    return this.room.position;
  }
  get role() {
    return Session.uid ? this.script?.roles.findLast(({ uid }) => uid === Session.uid) : undefined;
  }
  /** The round of searches, from 1, or 0 outside of them. */
  get turn() {
    return jubenSearchNumber(this.step);
  }
  /** The fields that most requests need. */
  get ownTurn(): SearchTurn {
    return { rid: this.room.rid, jid: this.script?.jid ?? 0, turns: this.turn, roleId: this.role?.id ?? 0 };
  }
  /** The seats in the order in which they stand above the page. */
  get seats() {
    const { positions } = this.room;
    return this.script && this.isRunning ? sortByRole(positions, this.script.roles) : positions;
  }

  takeRole(id: number) {
    return jubenApi.getRole(this.room.rid, this.script?.jid ?? 0, id);
  }

  /** Asks a player before he leaves, because the others have to play without him. */
  async mayLeave() {
    const stays = await ConfirmDialog.show({
      title: R.string("juben_exit_title"),
      text: R.string("juben_exit_text"),
      negative: R.string("juben_exit"),
      positive: R.string("juben_stay"),
      isBarrierDismissible: false,
    });
    if (stays !== false) return false;
    if (this.script) jubenApi.exitGame(this.script.jid, this.room.rid, false);
    return true;
  }
}
