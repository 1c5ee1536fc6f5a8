import type { JubenConfig, JubenRole, JubenStep } from "../../../../wire/juben";
import type { Flag } from "../../../../wire/room";
import { seatOf } from "../../room/Room";
import type { Juben } from "./Juben";
import type { CastMember } from "./state";

/** The state of the game that all visitors of the room may know. */
export function publicJubenState(game: Juben): JubenConfig {
  const { jid, name, roles } = game.script;
  return {
    state: lastStep(game),
    jid,
    name,
    cover: `storage/juben/${jid}/cover.webp`,
    list: roles.map(({ id }) => roleNow(game, id)),
    said: saidIn(game),
    steps: game.steps.map((step) => ({ [step]: 1 })),
  };
}

/** All that simulated players have said: first one text of each, then the next one of each. */
function saidIn(game: Juben): JubenConfig["said"] {
  const all = game.state.parts.flatMap((part, index) =>
    game.sayingsOf(part).flatMap((text, turn) => (turn < (part.said ?? 0) ? { roleId: index + 1, text, turn } : [])),
  );
  return all.sort((one, other) => one.turn - other.turn).map(({ roleId, text }) => ({ roleId, text }));
}

/** The step that was finished last. */
function lastStep({ state: { phase }, steps }: Juben): JubenConfig["state"] {
  if (phase === "wait") return "wait";
  if (phase === "voteResult") return "vote";
  return steps[steps.indexOf(phase) - 1] ?? "ready";
}

function roleNow(game: Juben, id: number): JubenRole {
  const { script, steps, clues, room, isRunning } = game;
  const { phase, parts } = game.state;
  const part = parts[id - 1] as CastMember;
  const position = isRunning ? part.position : (seatOf(room, part.uid)?.position ?? -1);
  const running = phase === "voteResult" ? steps.length : steps.indexOf(phase as JubenStep);
  const isDone = part.isDone || !game.isHere(part.position); // an absent player counts as done, as nobody waits for him
  const done = (step: JubenStep): Flag => {
    const own = steps.indexOf(step);
    return own >= 0 && (own < running || (own === running && isDone)) ? 1 : 0;
  };
  return {
    uid: part.uid,
    position,
    rolePosition: id,
    roleId: id,
    roleName: script.roles[id - 1]?.name ?? "",
    roleIcon: `storage/juben/${script.jid}/icon${id}.webp`,
    ready: part.isReady && (isRunning || position > 0) ? 1 : 0, // before the game the player on the first seat is never "ready", as his button starts it
    read: done("readStory"),
    self: done("selfIntroduction"),
    public: done("publicStory"),
    oneSearch: done("oneSearch"),
    twoSearch: done("twoSearch"),
    threeSearch: done("threeSearch"),
    meeting: done("meeting"),
    vote: done("vote"),
    oneSearchClueSurplus: clues.surplusOf(id, 1),
    twoSearchClueSurplus: clues.surplusOf(id, 2),
    threeSearchClueSurplus: clues.surplusOf(id, 3),
  };
}
