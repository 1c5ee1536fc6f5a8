import { makeAutoObservable, reaction } from "mobx";
import type { JubenPhase } from "../../../../../wire/juben";
import { Toast } from "../../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../../kit/loading/AsyncAction";
import { Query } from "../../../../kit/loading/Query";
import { abortIfLeft } from "../../../../toolkit/abortIfLeft";
import { stack } from "../../../../toolkit/stack";
import { runAfter } from "../../../../toolkit/timers";
import { openInRoom } from "../../page/openInRoom";
import type { JubenGame } from "./JubenGame";
import {
  jubenApi,
  loadIntro,
  loadPublicStory,
  loadRoleMeeting,
  loadRoleStory,
  loadScene,
  loadVoteInfo,
  loadVoteResult,
  type Scene,
  searchScene,
} from "./jubenApi";
import { R } from "./R";
import { ReadingProgress } from "./ReadingProgress";
import { isBeforeStart } from "./records";

/** The content of a step with a text to read. */
export class ReadingModel {
  readonly text: Query<string>;

  constructor(
    readonly leftOff: ReadingProgress,
    life: AbortSignal,
    load: (signal: AbortSignal) => Promise<string>,
  ) {
    this.text = new Query(life, load);
  }
}

/** The content of a step in which places are searched. */
export class SceneSearchModel {
  readonly scene: Query<Scene>;
  readonly search: AsyncAction<[sid: number]>;

  constructor(
    readonly game: JubenGame,
    life: AbortSignal,
  ) {
    this.scene = new Query(life, (signal) => loadScene(game.ownTurn, signal));
    const found = () => game.script?.roles.reduce((sum, { surplus }) => sum + surplus, 0);
    // reloads after any player's search, which takes a clue away, and for each turn, which has its own searches
    reaction(
      () => `${game.turn} ${found()}`,
      () => game.turn && (this.scene.value?.turn === game.turn ? this.scene.reload() : this.scene.replace()),
      { signal: life },
    );
    this.search = new AsyncAction(async (sid) => {
      const clue = await abortIfLeft(searchScene(game.ownTurn, sid));
      if (!life.aborted) stack.open("/juben/clue", { clue, from: `scene ${sid}` });
    });
  }
}

/** The content of the vote: its questions, and the user's choices until he sends them. */
export class VoteModel {
  /** The chosen options by question, in the order in which the user first touched them. */
  readonly picks: Map<number, number[]>;
  readonly questions: Query<Awaited<ReturnType<typeof loadVoteInfo>>>;

  constructor(
    readonly game: JubenGame,
    life: AbortSignal,
    readonly leftOff: ReadingProgress,
  ) {
    const { rid, jid, roleId } = game.ownTurn;
    this.picks = new Map(leftOff.picks);
    this.questions = new Query(life, (signal) => loadVoteInfo(rid, jid, roleId, signal));
    makeAutoObservable(this, { game: false, questions: false, leftOff: false }, { autoBind: true });
  }

  isPicked(qid: number, option: number) {
    return this.picks.get(qid)?.includes(option) === true;
  }

  pick(qid: number, option: number) {
    const chosen = this.picks.get(qid) ?? [];
    this.picks.set(qid, chosen.includes(option) ? chosen.filter((id) => id !== option) : [...chosen, option]);
    this.leftOff.picks = [...this.picks];
  }

  async send() {
    const answers = [...this.picks].filter(([, opts]) => opts.length).map(([qid, opts]) => ({ qid, opts }));
    if (!answers.length) return Toast.show(R.string("juben_no_vote"));
    const { rid, jid, roleId } = this.game.ownTurn;
    await jubenApi.voteDone(rid, jid, roleId, JSON.stringify(answers));
  }
}

/** Loads the result of the vote. A second later a dialog shows it, too. */
function result({ room, script }: JubenGame, life: AbortSignal) {
  return new Query(life, async (signal) => {
    const outcome = await loadVoteResult(room.rid, script?.jid ?? 0, signal);
    runAfter(1000, life, () => openInRoom(() => stack.open("/juben/result", outcome), life));
    return outcome;
  });
}

/** The models of the content above the bar. Each lives until its kind or the script changes. */
const models = {
  intro: ({ jid }: Where, life: AbortSignal) => new Query(life, (signal) => loadIntro(jid, signal)),
  read: ({ jid, roleId, leftOff }: Where, life: AbortSignal) =>
    new ReadingModel(leftOff, life, (signal) => loadRoleStory(jid, roleId, signal)),
  public: ({ jid, leftOff }: Where, life: AbortSignal) =>
    new ReadingModel(leftOff, life, (signal) => loadPublicStory(jid, signal)),
  meeting: ({ jid, roleId, leftOff }: Where, life: AbortSignal) =>
    new ReadingModel(leftOff, life, (signal) => loadRoleMeeting(jid, roleId, signal)),
  scene: ({ game }: Where, life: AbortSignal) => new SceneSearchModel(game, life),
  vote: ({ game, leftOff }: Where, life: AbortSignal) => new VoteModel(game, life, leftOff),
  result: ({ game }: Where, life: AbortSignal) => result(game, life),
};
export type ContentKind = keyof typeof models;
export type Content = { [K in ContentKind]: { kind: K; model: ReturnType<(typeof models)[K]> } }[ContentKind];

interface Where {
  game: JubenGame;
  jid: number;
  roleId: number;
  leftOff: ReadingProgress;
}

export function createContent(kind: ContentKind, game: JubenGame, life: AbortSignal) {
  const { rid, jid, roleId } = game.ownTurn;
  const leftOff = new ReadingProgress(`${rid} ${jid} ${roleId} ${kind}`);
  return { kind, model: models[kind]({ game, jid, roleId, leftOff }, life) } as Content;
}

const kinds: { [S in JubenPhase]?: ContentKind } = {
  readStory: "read",
  selfIntroduction: "read",
  publicStory: "public",
  oneSearch: "scene",
  twoSearch: "scene",
  threeSearch: "scene",
  meeting: "meeting",
  vote: "vote",
  voteResult: "result",
  end: "result",
};

/** Visitors without a seat only read what the script is about. */
export const contentKindFor = (step: JubenPhase | undefined, isSeated: boolean): ContentKind | undefined =>
  !isSeated || isBeforeStart(step) ? "intro" : step && kinds[step];
