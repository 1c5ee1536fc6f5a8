import { appSockets } from "../../server/clientSockets";
import { isSimulated } from "../../world/accounts";
import { now, setWorldTimeout } from "../../world/clock";
import { onWorldLoaded } from "../../world/kept";
import { type Duel, duelSide, duels, isDuelPlayer, newDuelId, requireDuelRules } from "./duels";
import { type BoardState, type DuelOutcome, type PlayerIndex, turnOf } from "./Rules";
import { noteDuelResult } from "./scores";

/** The time for the first move. It is long, since both phones must load the game first. */
const firstMove = 60_000;
/** The least time for the next move after a restart of the service. */
const comeBack = 20_000;

const listeners: ((duel: Duel) => void)[] = [];
/** Calls `listener` with each change of a game. */
export const onDuelChange = (listener: (duel: Duel) => void) => void listeners.push(listener);

function changed(duel: Duel) {
  for (const listener of listeners) listener(duel);
}

export function beginBoard(duel: Duel) {
  duel.phase = "board";
  duel.time = now();
  awaitMove(duel, firstMove);
}

/** Called when both players have the game open. Shortens the first move to the usual time. */
export function shortenFirstMove(duel: Duel) {
  const time = requireDuelRules(duel).seconds * 1000;
  if (duel.phase === "board" && duel.until - now() > time) awaitMove(duel, time);
}

function awaitMove(duel: Duel, ms: number) {
  const until = now() + ms;
  duel.until = until;
  setWorldTimeout(ms, () => {
    if (duel.until === until && duel.phase === "board") letPass(duel);
  });
}

/** Called when the time for a move is over. A player whose opponent never opened the game wins. */
function letPass(duel: Duel) {
  const [missing, ...others] = duel.players.filter((uid) => !isSimulated(uid) && !duel.seen?.includes(uid));
  if (missing && !others.length) return finishDuel(duel, (1 - duelSide(duel, missing)) as PlayerIndex, "left");
  const { late } = requireDuelRules(duel);
  if (late === undefined) finishDuel(duel, (1 - turnOf(duel.moves)) as PlayerIndex, "late");
  else add(duel, late);
}

/** Makes a move. `at`: the number of moves that the player saw. Returns false if it is forbidden or not his turn. */
export function makeMove(duel: Duel, side: PlayerIndex, at: unknown, wish: unknown): boolean {
  if (duel.phase !== "board" || at !== duel.moves.length || turnOf(duel.moves) !== side) return false;
  const judged = requireDuelRules(duel).judge([...duel.moves], wish);
  if (judged !== undefined) add(duel, judged);
  return judged !== undefined;
}

function add(duel: Duel, judged: unknown) {
  duel.moves.push(judged);
  const outcome = requireDuelRules(duel).outcome([...duel.moves]);
  if (outcome !== undefined) return finishDuel(duel, outcome);
  awaitMove(duel, requireDuelRules(duel).seconds * 1000);
  changed(duel);
}

export function finishDuel(duel: Duel, outcome: DuelOutcome, why?: BoardState["why"]) {
  if (duel.phase !== "board") return;
  Object.assign(duel, { phase: "over", outcome, time: now(), next: newDuelId(), ...(why && { why }) });
  for (const [side, uid] of duel.players.entries()) noteDuelResult(uid, outcome === side, !(why && outcome !== side));
  changed(duel);
  for (const uid of duel.players) tellEnd(duel, uid);
}

const tellEnd = ({ rid, gid, next }: Duel, uid: number) =>
  appSockets.push(uid, "game.end", { rid, gid: Number(gid), new_rid: next });

// a player who was disconnected as the game ended needs this message to ask for another game
appSockets.onReturn(({ uid }) => {
  const last = [...duels.values()].findLast((duel) => isDuelPlayer(duel, uid));
  if (last?.next && now() - last.time < firstMove) tellEnd(last, uid);
});

// Games go on after a restart. The player whose turn it is gets at least 20 seconds.
onWorldLoaded(() => {
  for (const duel of duels.values()) if (duel.phase === "board") awaitMove(duel, Math.max(comeBack, duel.until - now()));
});
