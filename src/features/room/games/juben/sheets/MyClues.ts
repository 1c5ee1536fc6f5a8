import { makeAutoObservable } from "mobx";
import { Loaded } from "../../../../../kit/loading/Loaded";
import { jubenApi, loadMyClues, loadScene, type Scene, type Turn } from "../jubenApi";

export type Clue = Awaited<ReturnType<typeof loadMyClues>>[number];

/** The user's clues by the places where they lay, beside those that all may see and those that he put aside. */
export class MyClues {
  /** Places stand there with the clues of one of them: the mark moves when its clues are here. */
  readonly shown: Loaded<{ scenes: Scene["scenes"]; sid: number; clues: Clue[] }>;
  #scenes: Scene["scenes"] | undefined;
  #sid: number | undefined;

  constructor(
    readonly turn: Turn,
    life: AbortSignal,
  ) {
    this.shown = new Loaded(life, async (signal) => {
      this.#scenes ??= (await loadScene({ ...turn, turns: 0 }, signal)).scenes;
      const sid = this.#sid ?? this.#scenes[0]?.sid ?? -1;
      return { scenes: this.#scenes, sid, clues: await loadMyClues(turn, sid, signal) };
    });
    makeAutoObservable(this, { shown: false, turn: false }, { autoBind: true });
  }

  choose(sid: number) {
    this.#sid = sid;
    return this.shown.refresh();
  }

  async publish(id: number) {
    const { jid, rid } = this.turn;
    if (await jubenApi.operationClue(jid, rid, id, "-1")) await this.shown.reload();
  }

  collect(id: number) {
    const { jid, rid } = this.turn;
    return jubenApi.operationClue(jid, rid, id, "-2");
  }
}
