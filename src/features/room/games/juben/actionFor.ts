/*
 * Decides what the wide button says and does at the current moment. `actionFor` picks the phase:
 * `preparing` before the start, the truth page after the vote, and `playing` in between. It only
 * builds an `Action`; requests, messages and dialogs wait until `run` is called.
 */
import type { JubenStep } from "../../../../../wire/juben";
import { Session } from "../../../../base/session/Session";
import { Toast } from "../../../../kit/dialogs/Toast";
import { stack } from "../../../../toolkit/stack";
import { confirmWhile } from "../../page/confirmWhile";
import type { JubenGame } from "./JubenGame";
import { jubenApi } from "./jubenApi";
import { R } from "./R";
import { isBeforeStart, isPlayStep } from "./records";

export interface Action {
  text: string;
  /** "done": the others are not ready yet. "early": another player has to act first. */
  look?: "done" | "early";
  /**
   * Absent when a tap has nothing to do: while waiting for the others, and when the text is empty.
   */
  run?(): unknown;
}

/** The user's next action in the script, for the wide button. Undefined without a seat. */
export function actionFor(game: JubenGame): Action | undefined {
  const { own, script, step } = game;
  if (!own || !script) return undefined;
  if (isBeforeStart(step)) return preparing(game);
  // Comes before the check for a role, so a seated user without one can open the truth, too.
  if (step === "voteResult" || step === "end") {
    return { text: R.string("juben_show_truth"), run: () => stack.push("/juben/truth", { jid: script.jid }) };
  }
  return isPlayStep(step) && game.role ? playing(game, step) : { text: "" };
}

const say = (text: Parameters<typeof R.string>[0]) => () => Toast.show(R.string(text));

function preparing({ room, role, script }: JubenGame): Action {
  // The user on the first seat starts the game, while the others only report that they are ready.
  const isFirst = room.positions[0]?.uid === Session.uid;
  const text = R.string(isFirst ? "juben_start" : "juben_ready");
  const { rid } = room;
  const jid = script?.jid ?? 0;
  if (!role) return { text, run: say(isFirst ? "juben_start_needs_role" : "juben_ready_needs_role") };
  // The last argument is true to withdraw and false to confirm. Starting the game uses the same
  // confirming call as getting ready.
  if (role.isReady) return { text: R.string("juben_cancel_ready"), look: "done", run: () => jubenApi.readyDone(rid, jid, true) };
  // Skips only the user's own role. With roles of uid 5 (the user), 7 (ready) and 0 (not ready)
  // the result is false, so a role that nobody has taken can hold back the start.
  const areOthersReady = script?.roles.every(({ uid, isReady }) => uid === Session.uid || isReady);
  if (isFirst && !areOthersReady) return { text, look: "early", run: say("juben_start_needs_all") };
  return { text, run: () => jubenApi.readyDone(rid, jid, false) };
}

type Done = (game: JubenGame, rid: number, jid: number) => unknown;

/** Asks before the user ends his search, because unused searches are lost. */
const search: Done = async (game, rid, jid) => {
  // The turn is kept from the moment of the tap, so the request after the dialog names the turn
  // that the user meant to end, even if the game has moved on.
  const { turn, content } = game;
  // Without loaded scenes both values fall back to empty, and the search ends without a question.
  const { surplus = 0, scenes = [] } = (content?.kind === "scene" && content.model.scene.value) || {};
  // With 2 searches left and clue counts of 0 and 1 the user is asked; with counts of 0 and 0 he
  // could find nothing more, so he is not.
  const canGoOn = surplus > 0 && scenes.some(({ count }) => count > 0);
  if (canGoOn && !(await confirmWhile(() => game.turn === turn, R.string("juben_searches_left", surplus)))) return;
  return jubenApi.clueSearchDone(rid, jid, turn);
};

/**
 * `vote` ignores the ids, because its model reads them from the game when it sends.
 */
const done: { [Step in JubenStep]: [text: Parameters<typeof R.string>[0], run: Done] } = {
  readStory: ["juben_read_done", (_, rid, jid) => jubenApi.readDone(rid, jid)],
  selfIntroduction: ["juben_intro_done", (_, rid, jid) => jubenApi.selfIntroDone(rid, jid)],
  publicStory: ["juben_read_done", (_, rid, jid) => jubenApi.publicDone(rid, jid)],
  oneSearch: ["juben_search_done", search],
  twoSearch: ["juben_search_done", search],
  threeSearch: ["juben_search_done", search],
  meeting: ["juben_meeting_done", (_, rid, jid) => jubenApi.meetingDone(rid, jid)],
  vote: ["juben_vote_done", ({ content }) => content?.kind === "vote" && content.model.send()],
};

function playing(game: JubenGame, step: JubenStep): Action {
  const { script, role, room } = game;
  if (role?.done.includes(step)) {
    // The user's own role is already done and so not counted: with 6 roles of which 4 are done,
    // the button says 2.
    const waiting = script?.roles.filter((one) => !one.done.includes(step)).length ?? 0;
    return { text: R.string("juben_waits", waiting), look: "done" };
  }
  const [text, run] = done[step];
  return { text: R.string(text), run: () => run(game, room.rid, script?.jid ?? 0) };
}
