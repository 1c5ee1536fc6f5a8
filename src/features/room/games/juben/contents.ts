import { makeAutoObservable, reaction } from "mobx";
import type { JubenState } from "../../../../../wire/juben";
import { Toast } from "../../../../kit/dialogs/Toast";
import { Attempt } from "../../../../kit/loading/Attempt";
import { Loaded } from "../../../../kit/loading/Loaded";
import { inPlace } from "../../../../toolkit/inPlace";
import { stack } from "../../../../toolkit/stack";
import { after } from "../../../../toolkit/timers";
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
import { LeftOff } from "./LeftOff";
import { R } from "./R";
import { isBefore } from "./records";

/** A text to read. */
export class Reading {
  readonly text: Loaded<string>;

  constructor(
    readonly leftOff: LeftOff,
    life: AbortSignal,
    load: (signal: AbortSignal) => Promise<string>,
  ) {
    this.text = new Loaded(life, load);
  }
}

/** Places that can be searched. */
export class Searching {
  readonly scene: Loaded<Scene>;
  readonly search: Attempt<[sid: number]>;

  constructor(
    readonly game: JubenGame,
    life: AbortSignal,
  ) {
    this.scene = new Loaded(life, (signal) => loadScene(game.ownTurn, signal));
    const found = () => game.script?.roles.reduce((sum, { surplus }) => sum + surplus, 0);
    // whoever finds something leaves less for the others, and each turn has places and searches of its own
    reaction(
      () => `${game.turn} ${found()}`,
      () => game.turn && (this.scene.value?.turn === game.turn ? this.scene.reload() : this.scene.replace()),
      { signal: life },
    );
    this.search = new Attempt(async (sid) => {
      const clue = await inPlace(searchScene(game.ownTurn, sid));
      if (!life.aborted) stack.open("/juben/clue", { clue, from: `scene ${sid}` });
    });
  }
}

/** Questions, and what the user has chosen until he sends it. */
export class Voting {
  /** By question, in the order in which he first touched them. */
  readonly picks: Map<number, number[]>;
  readonly questions: Loaded<Awaited<ReturnType<typeof loadVoteInfo>>>;

  constructor(
    readonly game: JubenGame,
    life: AbortSignal,
    readonly leftOff: LeftOff,
  ) {
    const { rid, jid, roleId } = game.ownTurn;
    this.picks = new Map(leftOff.picks);
    this.questions = new Loaded(life, (signal) => loadVoteInfo(rid, jid, roleId, signal));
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

/** How the vote ended. A second after it is there, a picture says it once more. */
function result({ room, script }: JubenGame, life: AbortSignal) {
  return new Loaded(life, async (signal) => {
    const outcome = await loadVoteResult(room.rid, script?.jid ?? 0, signal);
    after(1000, life, () => openInRoom(() => stack.open("/juben/result", outcome), life));
    return outcome;
  });
}

/** What stands between the seats and the bar, each with its model. It lives as long as its kind and its script stay. */
const models = {
  intro: ({ jid }: Where, life: AbortSignal) => new Loaded(life, (signal) => loadIntro(jid, signal)),
  read: ({ jid, roleId, leftOff }: Where, life: AbortSignal) =>
    new Reading(leftOff, life, (signal) => loadRoleStory(jid, roleId, signal)),
  public: ({ jid, leftOff }: Where, life: AbortSignal) => new Reading(leftOff, life, (signal) => loadPublicStory(jid, signal)),
  meeting: ({ jid, roleId, leftOff }: Where, life: AbortSignal) =>
    new Reading(leftOff, life, (signal) => loadRoleMeeting(jid, roleId, signal)),
  scene: ({ game }: Where, life: AbortSignal) => new Searching(game, life),
  vote: ({ game, leftOff }: Where, life: AbortSignal) => new Voting(game, life, leftOff),
  result: ({ game }: Where, life: AbortSignal) => result(game, life),
};
export type Kind = keyof typeof models;
export type Content = { [K in Kind]: { kind: K; model: ReturnType<(typeof models)[K]> } }[Kind];

interface Where {
  game: JubenGame;
  jid: number;
  roleId: number;
  leftOff: LeftOff;
}

export function openContent(kind: Kind, game: JubenGame, life: AbortSignal) {
  const { rid, jid, roleId } = game.ownTurn;
  const leftOff = new LeftOff(`${rid} ${jid} ${roleId} ${kind}`);
  return { kind, model: models[kind]({ game, jid, roleId, leftOff }, life) } as Content;
}

const kinds: { [S in JubenState]?: Kind } = {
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

/** Whoever has no seat only reads what the script is about. */
export const kindFor = (step: JubenState | undefined, isSeated: boolean): Kind | undefined =>
  !isSeated || isBefore(step) ? "intro" : step && kinds[step];
