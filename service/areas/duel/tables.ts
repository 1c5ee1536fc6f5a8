import type { WebSocket } from "ws";
import { appSockets } from "../../server/clientSockets";
import { onJsonMessage, registerSocketPath } from "../../server/sockets";
import { accounts, isSimulated } from "../../world/accounts";
import { now } from "../../world/clock";
import { createDisconnectTimers } from "../../world/createDisconnectTimers";
import { transaction } from "../../world/kept";
import { finishDuel, makeMove, onDuelChange, shortenFirstMove } from "./board";
import { type Duel, duelSide, duels, findDuelByKey, opponentOf } from "./duels";
import { isPageClosedCode } from "./isPageClosedCode";
import type { BoardState, DuelBoardMessage, PlayerIndex } from "./Rules";

/** A player's page, while it is connected. */
interface Seat {
  duel: Duel;
  uid: number;
  socket: WebSocket;
}

const seats = new Set<Seat>();
const players = createDisconnectTimers();
const nameOf = ({ rid }: Duel, uid: number) => `${rid} ${uid}`;

/** How long a player may be away before he loses, in milliseconds: after a lost connection, or a reload of the app. */
const patience = { connection: 30_000, app: 20_000 };
/**
 * How long to wait after a game's page closes, in milliseconds. If the app is still connected then, the player has left only
 * the game.
 */
const moment = 2000;

const seatOf = (duel: Duel, uid: number) => [...seats].find((seat) => seat.duel.rid === duel.rid && seat.uid === uid);

export const isAtBoard = (duel: Duel, uid: number) => isSimulated(uid) || seatOf(duel, uid) !== undefined;

function show({ duel, uid, socket }: Seat) {
  const { moves, until, outcome, why } = duel;
  const left = Math.max(0, Math.ceil((until - now()) / 1000));
  const table: BoardState = { moves, left, outcome, why, isAlone: !isAtBoard(duel, opponentOf(duel, uid)) };
  socket.send(JSON.stringify(table));
}

function showAll({ rid }: Duel) {
  for (const seat of seats) if (seat.duel.rid === rid) show(seat);
}
onDuelChange((duel) => {
  showAll(duel);
  if (duel.phase === "over") duel.unread = duel.players.filter((uid) => !isAtBoard(duel, uid));
});

/** Whether a player has not seen the end of his game yet. After ten minutes it counts as seen. */
export const hasUnseenResult = ({ unread = [], time }: Duel, uid: number) => unread.includes(uid) && now() - time < 600_000;

function sit(socket: WebSocket, uid: number, token: string): Seat | undefined {
  const duel = findDuelByKey("board", uid, token);
  if (!duel || duel.phase === "lobby") return void socket.close(4004);
  const old = seatOf(duel, uid);
  const seat = { duel, uid, socket };
  seats.add(seat);
  players.isBack(nameOf(duel, uid));
  if (!duel.seen?.includes(uid)) duel.seen = [...(duel.seen ?? []), uid];
  if (duel.unread) duel.unread = duel.unread.filter((other) => other !== uid);
  if (old) seats.delete(old);
  old?.socket.close(4001);
  if (isAtBoard(duel, opponentOf(duel, uid))) shortenFirstMove(duel);
  showAll(duel);
  return seat;
}

function stand(seat: Seat, code: number) {
  if (!seats.delete(seat)) return;
  const { duel, uid } = seat;
  showAll(duel);
  if (!isPageClosedCode(code)) return miss(duel, uid, patience.connection);
  const connections = appSockets.of(uid);
  const isInApp = () => connections.some(({ socket }) => socket.readyState === socket.OPEN);
  players.isAway(nameOf(duel, uid), moment, () => miss(duel, uid, isInApp() ? 0 : patience.app - moment));
}

const miss = (duel: Duel, uid: number, ms: number) =>
  players.isAway(nameOf(duel, uid), ms, () => finishDuel(duel, (1 - duelSide(duel, uid)) as PlayerIndex, "left"));

// Gives a player more time after the app has restarted, because on a slow phone the game opens much later.
appSockets.onOpen(({ uid }) => {
  for (const duel of duels.values()) if (players.isMissed(nameOf(duel, uid))) miss(duel, uid, patience.app);
});

registerSocketPath("api", "/duel", (socket) => {
  let seat: Seat | undefined;
  const handleMessage = (word: DuelBoardMessage) => {
    if ("token" in word) seat ??= sit(socket, Number(word.uid), `${word.token}`);
    else if (seat && "at" in word) makeMove(seat.duel, duelSide(seat.duel, seat.uid), word.at, word.wish);
    if (seat && !("token" in word)) show(seat); // also after a refused move, so that the page undoes it
  };
  onJsonMessage<DuelBoardMessage>(
    socket,
    () => accounts.get(seat?.uid ?? 0),
    (word) => transaction(() => handleMessage(word)),
  );
  socket.on("close", (code) => seat && stand(seat, code));
});

accounts.onLoginEnded(({ uid }) => {
  for (const seat of seats) if (seat.uid === uid) seat.socket.close(4004);
});
