import { makeAutoObservable } from "mobx";
import { Query } from "../../../../../kit/loading/Query";
import { jubenApi, loadMyClues, loadScene, type Scene, type SearchTurn } from "../jubenApi";

export type FoundClue = Awaited<ReturnType<typeof loadMyClues>>[number];

/** The user's clues by the places where he found them, the public ones, and those that he put aside. */
export class MyClues {
  /** The places, and the clues of the selected one. Another place is selected once its clues are loaded. */
  readonly shown: Query<{ scenes: Scene["scenes"]; sid: number; clues: FoundClue[] }>;
  #scenes: Scene["scenes"] | undefined;
  #sid: number | undefined;

  constructor(
    readonly turn: SearchTurn,
    life: AbortSignal,
  ) {
    this.shown = new Query(life, async (signal) => {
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
