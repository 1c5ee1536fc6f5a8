/*
 * Sends the players' actions to the service and turns its replies into typed values. The loaders
 * read the fields of a reply through converters, so that callers do not handle unknown data.
 * Actions go through `act`, which shows a toast and returns a boolean, whereas loaders and
 * `searchScene` let their errors reach the caller. The exported reply types are derived from the
 * functions, so a change to a returned object changes them too.
 */
import type { JubenActionPath } from "../../../../../wire/juben";
import { toInt, toItems, toObject, toText } from "../../../../base/read";
import { ask } from "../../../../base/requests/ask";
import { askIdempotent, askWithRetry } from "../../../../base/requests/askIdempotent";
import type { FormOf } from "../../../../base/requests/RequestOptions";
import { requestName } from "../../../../base/requests/requestName";
import { isRefusal } from "../../../../base/requests/XhrError";
import { showError, Toast } from "../../../../kit/dialogs/Toast";
import type { SafePromise } from "../../../../toolkit/SafePromise";
import { R } from "./R";
import { scriptPicture } from "./records";

/** Sends an action and shows its outcome. `refused`: turns the service's error text into the text to show. */
async function act<At extends JubenActionPath>(
  path: At,
  form: FormOf<At>,
  done: string,
  refused = (text: string) => text,
): Promise<boolean> {
  // The success toast waits for the reply, so nothing is announced before the service has accepted
  // the action.
  try {
    await askWithRetry(path, form); // with a new request id, because each tap counts
    Toast.show(done);
    return true;
  } catch (error) {
    // A refusal carries a text from the service, which `refused` may extend before it is shown.
    // Other failures, such as a lost network, go to `showError`.
    if (isRefusal(error)) Toast.show(refused(error.message));
    else showError(error);
    return false;
  }
}

/** Actions of players. Each returns whether the service has accepted it. */
export const jubenApi = {
  getRole: (rid: number, jid: number, roleId: number) => act("juben/getRole", { rid, jid, roleId }, R.string("juben_got_role")),
  // For room 1234 a refusal is shown as "1234 " followed by the service's text.
  readyDone: (rid: number, jid: number, isCancel: boolean) =>
    act("juben/readyDone", { rid, jid, isCancel }, R.string("juben_is_ready", rid), (text) => `${rid} ${text}`),
  readDone: (rid: number, jid: number) => act("juben/readDone", { rid, jid }, R.string("juben_has_read")),
  selfIntroDone: (rid: number, jid: number) => act("juben/selfIntroDone", { rid, jid }, R.string("juben_has_introduced")),
  publicDone: (rid: number, jid: number) => act("juben/publicDone", { rid, jid }, R.string("juben_has_read_public")),
  clueSearchDone: (rid: number, jid: number, turns: number) =>
    act("juben/clueSearchDone", { rid, jid, turns }, R.string("juben_has_searched", turns)),
  meetingDone: (rid: number, jid: number) => act("juben/meetingDone", { rid, jid }, R.string("juben_has_met")),
  voteDone: (rid: number, jid: number, roleId: number, ques: string) =>
    act("juben/voteDone", { rid, jid, roleId, ques }, R.string("juben_has_voted")),
  grade: (jid: number, score: number) => act("juben/grade", { jid, score }, R.string("juben_has_rated", score)),
  // `jid` comes before `rid` here and in `operationClue`, unlike in the actions above. Both are
  // numbers, so the compiler does not notice when they are swapped.
  exitGame: (jid: number, rid: number, isDissolve: boolean): SafePromise<boolean> =>
    act(
      "juben/exitGame",
      { jid, rid, isDissolve },
      R.string(isDissolve ? "juben_dissolved" : "juben_left"),
      (text) => `111 ${text}`,
    ),
  /** "-1" shows the clue to all, "-2" puts it aside. */
  operationClue: (jid: number, rid: number, clueId: number, op: "-1" | "-2") =>
    act("juben/operationClue", { jid, rid, clueId, op }, R.string(op === "-1" ? "juben_published" : "juben_collected")),
};

export async function loadIntro(jid: number, signal: AbortSignal) {
  const { ju, roles } = toObject(await ask("juben/info", { form: { jid }, signal }));
  return {
    intro: toText(toObject(ju).intro),
    roles: toItems(roles, ({ id, role, cover, intro }) => ({
      id: toInt(id),
      name: toText(role),
      cover: scriptPicture(cover),
      intro: toText(intro),
    })),
  };
}
/**
 * Follows whatever `loadIntro` returns, without the promise.
 */
export type ScriptIntro = Awaited<ReturnType<typeof loadIntro>>;

export const loadRoleStory = async (jid: number, roleId: number, signal: AbortSignal) =>
  toText(toObject(await ask("juben/roleStory", { form: { jid, roleId }, signal })).content);

export const loadPublicStory = async (jid: number, signal: AbortSignal) =>
  toText(await ask("juben/publicStory", { form: { jid }, signal }));

export const loadRoleMeeting = async (jid: number, roleId: number, signal: AbortSignal) =>
  toText(toObject(await ask("juben/roleMeeting", { form: { jid, roleId }, signal })).meetingContent);

/** Identifies the searches of a role in a turn. `turns` 0: the current turn. */
export interface SearchTurn {
  rid: number;
  jid: number;
  turns: number;
  roleId: number;
}

export async function loadScene(turn: SearchTurn, signal: AbortSignal) {
  // The service nests the numbers in `count`, and the result lays them flat beside the places.
  // `surplus` is the number of searches left.
  const { count, scene } = toObject(await ask("juben/scene", { form: { ...turn }, signal }));
  const { total, surplus } = toObject(count);
  // The requested turn travels with the counts, so that a reader can tell which turn they belong
  // to and drop those of an earlier one.
  return {
    turn: turn.turns,
    total: toInt(total),
    surplus: toInt(surplus),
    scenes: toItems(scene, ({ sid, sname, cover, clue_count }) => ({
      sid: toInt(sid),
      name: toText(sname),
      cover: scriptPicture(cover),
      count: toInt(clue_count),
    })),
  };
}
export type Scene = Awaited<ReturnType<typeof loadScene>>;

/**
 * The raw fields of a clue, unknown until `readClue` has converted them.
 */
interface Picture {
  name?: unknown;
  cover?: unknown;
  text?: unknown;
}
/**
 * Shared by a fresh search and the list of found clues, so both give the same shape. A missing
 * cover becomes an empty address, without the host.
 */
const readClue = ({ name, cover, text }: Picture) => ({ name: toText(name), cover: scriptPicture(cover), text: toText(text) });
export type Clue = ReturnType<typeof readClue>;

/** Searches a place, which uses up one search. */
export async function searchScene(turn: SearchTurn, sid: number): Promise<Clue> {
  const { rid, jid, turns, roleId } = turn;
  // Names the search by room, script, turn, role and place. Repeating the same search gives the
  // same name, while another place or turn gives a new one. Leaving out a part would make
  // different searches look alike.
  const about = requestName`clue ${rid} ${jid} ${turns} ${roleId} ${sid}`;
  const { data } = await askIdempotent("juben/clue", { ...turn, sid }, { about });
  return readClue(toObject(toObject(data).clue));
}

/**
 * `turns` is not sent, so the reply cannot depend on the turn in the argument. Each clue's own
 * fields lie in `info` and are spread beside its id.
 */
export const loadMyClues = async ({ jid, rid, roleId }: SearchTurn, sid: number, signal: AbortSignal) =>
  toItems(await ask("juben/myClues", { form: { jid, rid, roleId, sid }, signal }), ({ id, isPublic, info }) => ({
    id: toInt(id),
    isPublic: toInt(isPublic) > 0,
    ...readClue(toObject(info)),
  }));

export const loadVoteInfo = async (rid: number, jid: number, roleId: number, signal: AbortSignal) =>
  toItems(await ask("juben/voteInfo", { form: { rid, jid, roleId }, signal }), ({ question, options }) => {
    // The question is an object whose own `question` field holds the wording, hence the new name
    // `text`.
    const { qid, question: text } = toObject(question);
    return {
      qid: toInt(qid),
      text: toText(text),
      options: toItems(options, ({ id, option }) => ({ id: toInt(id), text: toText(option) })),
    };
  });

export async function loadVoteResult(rid: number, jid: number, signal: AbortSignal) {
  const { isWin, identity, score, voteRes } = toObject(await ask("juben/voteResult", { form: { rid, jid }, signal }));
  // Any number other than 0 counts as true for these two flags, whereas `isPublic` of a clue must
  // be above 0.
  return {
    isWon: toInt(isWin) !== 0,
    isEscape: toInt(identity) !== 0,
    score: toInt(score),
    questions: toItems(voteRes, ({ qid, question, answer, options }) => {
      // The right answers come as ids in one text: "2,5" becomes ["2", "5"], so options 2 and 5
      // are right. Comparing whole ids keeps option 2 from matching an answer of "25". The
      // option's id is turned into a number and back into text, so that both sides have the same
      // form.
      const right = toText(answer).split(",");
      return {
        qid: toInt(qid),
        text: toText(question),
        options: toItems(options, ({ id, option, voteRoles }) => ({
          id: toInt(id),
          text: toText(option),
          isRight: right.includes(`${toInt(id)}`),
          voters: Array.isArray(voteRoles) ? voteRoles.map((role) => toInt(role)) : [],
        })),
      };
    }),
  };
}
/**
 * The result dialog takes this whole object as its arguments, so a field added to the loader is
 * also required when that dialog is opened.
 */
export type JubenVoteOutcome = Awaited<ReturnType<typeof loadVoteResult>>;

export async function loadTruth(jid: number, signal: AbortSignal) {
  const { score, truth } = toObject(await ask("juben/truth", { form: { jid }, signal }));
  return { score: toInt(score), text: toText(truth) };
}

/**
 * `count` is read only for `out`, because the notice dialog shows a number wherever the field
 * exists, even a 0.
 */
export async function loadPlayerWarnings(rid: number, signal: AbortSignal) {
  const { history, out } = toObject(await ask("juben/noticeInfo", { form: { rid }, signal }));
  return {
    history: toItems(history, ({ name, icon }) => ({ name: toText(name), icon: toText(icon) })),
    out: toItems(out, ({ name, icon, count }) => ({ name: toText(name), icon: toText(icon), count: toInt(count) })),
  };
}
