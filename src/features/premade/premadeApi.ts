import { toBool, toInt, toItems, toList, toMap, toText } from "../../base/read";
import { ask } from "../../base/requests/ask";
import { XhrError } from "../../base/requests/XhrError";
import { Session } from "../../base/session/Session";

export interface Choice {
  id: string;
  name: string;
  /** The user wished for it the last time. */
  chosen: boolean;
}

/** What one can wish for in a game. */
export interface GameOptions {
  id: string;
  name: string;
  areas: Choice[];
  preferences: Choice[];
  /** So many players a room may call. */
  needs: number[];
}

/** With a room its own game comes first. */
export const loadOptions = async (rid: number | undefined, signal: AbortSignal): Promise<GameOptions[]> =>
  toItems(await ask("match/option", { form: { rid: rid ?? "" }, signal }), (game) => {
    const { id, top_category_name } = toMap(game.top_category);
    return {
      id: toText(id),
      name: toText(top_category_name),
      areas: toItems(game.sub_category, ({ id, sub_category_name: name, chosen }) => readChoice(id, name, chosen)),
      preferences: toItems(game.third_category, ({ id, third_category_name: name, chosen }) => readChoice(id, name, chosen)),
      needs: toList(game.need).flatMap((need) => toInt(need) || []),
    };
  });

const readChoice = (id: unknown, name: unknown, chosen: unknown): Choice => ({
  id: toText(id),
  name: toText(name),
  chosen: toBool(chosen),
});

interface Search {
  category: string;
  /** The user wants to say anew whom he looks for. */
  isModify?: boolean;
  areas?: readonly string[];
  preferences?: readonly string[];
}

/** "game.require": the service first wants to know whom to look for. */
type SearchAnswer = { is: "started"; wait: number | undefined } | { is: "game.require" | "refused" | "unanswered"; text: string };

/** A start and an end that overtook each other would leave a search that nobody sees: each waits for the one before. */
let last: Promise<unknown> = Promise.resolve();

function inTurn<Answer>(act: () => Promise<Answer>): Promise<Answer> {
  const answer = last.then(act);
  last = answer.catch(() => {});
  return answer;
}

export function tryMatch({ category, isModify = false, areas = [], preferences = [] }: Search): Promise<SearchAnswer> {
  const form = {
    uid: Session.uid,
    top_category: category,
    sub_category: areas.join(),
    third_category: preferences.join(),
    is_modify: isModify ? 1 : 0,
    id: -1,
  };
  return inTurn(() => ask("match/match", { form })).then(started, refused);
}

const started = (data: unknown): SearchAnswer => ({
  is: "started",
  wait: data == null ? undefined : toInt(toMap(data).wait),
});

function refused(error: unknown): SearchAnswer {
  const { code, reply, message } = error instanceof XhrError ? error : new XhrError("Unknown");
  if (reply.error === "matching") return started(reply.data);
  if (reply.error === "game.require") return { is: "game.require", text: message };
  return { is: code === "Api" ? "refused" : "unanswered", text: message };
}

export function stopMatch(category: string) {
  const form = { uid: Session.uid, rid: "", top_category: category };
  inTurn(() => ask("match/stop", { form })).catch(() => {});
}

/** Rooms where one can play at once, or 0: with companions who take orders, and with good players. */
export const tryOrder = async (signal: AbortSignal) => toInt(await ask("room/idleorderroom", { form: { type: "game" }, signal }));
export const tryGame = async (signal: AbortSignal) => toInt(toMap(await ask("room/idlegameroom", { form: {}, signal })).rid);

/** What the user does in his room; the next report tells it anew. */
export const report = (form: Record<string, number>) => void ask("match/report", { form }).catch(() => {});
