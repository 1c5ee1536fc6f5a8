import type { WebSocket } from "ws";
import type { DuelInvitation } from "../../../wire/duel";
import { appSockets } from "../../server/clientSockets";
import { accounts } from "../../world/accounts";
import { now, setWorldTimeout } from "../../world/clock";
import { onWorldLoaded, transaction } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { calls } from "../call/calls";
import { beginBoard, finishDuel } from "./board";
import { addDuel, type Duel, duelKey, duelName, duelSide, duels, isDuelPlayer, opponentOf, tellPlayers } from "./duels";
import { isPageClosedCode } from "./isPageClosedCode";
import type { PlayerIndex } from "./Rules";

/** How long each player has to open the lobby, in milliseconds. */
const patience = 20_000;

const gone = () => new Refusal("对方已离开，无法加入");

/** Opens a lobby and invites both players. With 0 as the second one, a partner is sought once the first is there. */
export function openLobby(given: Parameters<typeof addDuel>[0]): Duel {
  const duel = addDuel(given);
  for (const uid of duel.players) if (uid) ask(duel, uid);
  awaitBoth(duel);
  return duel;
}

const awaitBoth = (duel: Duel, wasCalling = false) => void setWorldTimeout(patience, () => giveUp(duel, wasCalling));

/** Whether an invited player is on a call. The lobby waits for its end. */
export const isInviteeOnCall = (duel: Duel, uid: number) => duel.isInvite && !duel.here.includes(uid) && calls.isCalling(uid);

function ask(duel: Duel, uid: number) {
  const isActive = Number(duelSide(duel, uid) === 0);
  const to = isActive && !duel.isInvite ? 0 : opponentOf(duel, uid);
  const offer: DuelInvitation = { gid: Number(duel.gid), name: duelName(duel), to, isActive, token: duelKey(duel, "lobby", uid) };
  appSockets.push(uid, duel.isInvite ? "game.invite.response" : "game.wait", offer);
}

const lobbyOf = (uid: number) => [...duels.values()].find(({ phase, here }) => phase === "lobby" && here.includes(uid));

/** How long a player may be disconnected before he loses his place, in milliseconds. Phones reconnect immediately. */
const grace = 5000;
/** Players who lost their connection a moment ago, with a function that cancels their removal. */
const away = new Map<number, () => void>();

function forgive(uid: number) {
  away.get(uid)?.();
  away.delete(uid);
}

/** Opens a player's lobby, or tells him that the game has begun or the lobby has closed. `again`: over a new connection. */
export function enterLobby(duel: Duel, uid: number, again = false) {
  forgive(uid);
  const old = lobbyOf(uid);
  if (old && old !== duel) leaveLobby(uid);
  if (duel.phase !== "lobby") return tellLobbyClosed(uid, duel.phase === "board" ? [...duel.started] : undefined);
  if (duel.here.includes(uid)) return again ? tellMissed(duel, uid) : undefined;
  duel.here.push(uid);
  if (duel.here.length === 2) setWorldTimeout(0, () => tellPlayers(duel, "game.match", { uids: [...duel.players] }));
}

/** Closes the lobby on a player's phone. */
export function tellLobbyClosed(uid: number, uids = [0, 0]) {
  setWorldTimeout(0, () => appSockets.push(uid, "game.sync", { uids }));
}

function tellMissed(duel: Duel, uid: number) {
  const { rid, here, players, started, isInvite } = duel;
  if (here.length === 2) {
    setWorldTimeout(0, () => appSockets.push(uid, "game.match", { uids: [...players] }));
    agree(duel);
  } else if (!isInvite && players[0] === uid)
    setWorldTimeout(0, () => appSockets.push(uid, "game.logout", { rid, uids: [...started] }));
}

/** Marks a player as ready to begin. Pushes about it are sent after his response. */
export function markDuelPlayerReady(uid: number) {
  const duel = lobbyOf(uid);
  if (!duel || duel.here.length < 2) throw gone();
  if (!duel.started.includes(uid)) duel.started.push(uid);
  const phones = duel.started.length === 2 ? connectionsOf(duel, opponentOf(duel, uid)) : [];
  for (const phone of phones) knock(phone, duel);
  if (!phones.length) agree(duel);
}

/** Pings the other player's phone before the game begins, because a broken connection is noticed only after a while. */
function knock(phone: WebSocket, duel: Duel) {
  const giveUp = setWorldTimeout(grace, () => phone.terminate());
  phone.once("pong", () => {
    giveUp();
    if (duel.phase === "lobby") transaction(() => agree(duel));
  });
  phone.ping();
}

/** Begins the game if both are ready and connected. */
function agree(duel: Duel) {
  const uids = duel.started.filter((uid) => !away.has(uid));
  if (uids.length === 2) beginBoard(duel);
  setWorldTimeout(0, () => tellPlayers(duel, "game.sync", { uids }));
}

/** Called when the player who pays has waited long enough. Removes the other player, who has not begun. */
export function removeIdlePartner(uid: number) {
  const duel = lobbyOf(uid);
  const late = duel?.players[1] ?? 0;
  if (!duel || duel.isInvite || uid === late || !duel.here.includes(late) || duel.started.includes(late)) return;
  tellPlayers(duel, "game.timeout", { rid: duel.rid, uid: late, uids: [...duel.started] });
  free(duel);
}

/** Called when a player leaves as the game begins. He loses it. */
export function quitDuel(uid: number) {
  const duel = [...duels.values()].find((duel) => duel.phase === "board" && isDuelPlayer(duel, uid));
  if (duel) finishDuel(duel, (1 - duelSide(duel, uid)) as PlayerIndex, "left");
}

/** Called when a player closes the lobby or loses his connection. A game that has begun goes on. */
export function leaveLobby(uid: number) {
  forgive(uid);
  const duel = lobbyOf(uid);
  if (!duel) return;
  const news = { rid: duel.rid, uids: duel.started.filter((other) => other !== uid) };
  appSockets.push(opponentOf(duel, uid), "game.logout", news);
  if (duel.isInvite || duelSide(duel, uid) === 0) duel.phase = "over";
  else free(duel);
}

/** Frees the second place for another partner. The player who pays stays. */
function free(duel: Duel) {
  const [payer] = duel.players;
  duel.players = [payer, 0];
  duel.here = duel.here.filter((uid) => uid === payer);
  duel.started = duel.started.filter((uid) => uid === payer);
}

/** Called when an invited player did not come in time. */
function giveUp(duel: Duel, wasCalling: boolean) {
  if (duel.phase !== "lobby" || duel.here.length === 2 || !duels.has(duel.rid)) return;
  const calling = duel.players.filter((uid) => isInviteeOnCall(duel, uid));
  const isAwaited = calling.length > 0 && calling.length + duel.here.length === 2;
  if (isAwaited || wasCalling) return awaitBoth(duel, isAwaited); // also gives an invited player time to come after a phone call
  if (duel.players[1] && !duel.isInvite && duel.here.includes(duel.players[0])) return free(duel);
  if (duel.players[1] === 0 && duel.here.length) return;
  tellPlayers(duel, "game.logout", { rid: duel.rid, uids: [] });
  duel.phase = "over";
}

export function joinLobby(duel: Duel, uid: number) {
  duel.players = [duel.players[0], uid];
  enterLobby(duel, uid);
}

// closes the lobbies from before a restart of the service
onWorldLoaded(() => {
  for (const duel of duels.values()) if (duel.phase === "lobby") duel.phase = "over";
});

/** The connections over which players are in a lobby. A user's other connections do not count. */
const connections = new Map<WebSocket, { duel: Duel; uid: number }>();
const connectionsOf = (duel: Duel, uid: number) =>
  [...connections].filter(([, connection]) => connection.duel === duel && connection.uid === uid).map(([socket]) => socket);

export function switchLobbySocket(socket: WebSocket, duel: Duel, uid: number) {
  const old = connections.get(socket);
  if (!old) socket.on("close", (code) => lose(socket, code));
  connections.set(socket, { duel, uid });
  enterLobby(duel, uid, old?.duel !== duel);
}

function lose(socket: WebSocket, code: number) {
  const connection = connections.get(socket);
  connections.delete(socket);
  if (!connection || lobbyOf(connection.uid) !== connection.duel) return;
  const { duel, uid } = connection;
  if (connectionsOf(duel, uid).length) return;
  const end = () => transaction(() => leaveLobby(uid));
  if (isPageClosedCode(code)) end();
  else away.set(uid, setWorldTimeout(grace, end));
}

accounts.onLoginEnded(({ uid }) => leaveLobby(uid));

/** Whether a friend waits for this player in a lobby. */
const isMissed = ({ phase, isInvite, here }: Duel, uid: number) => phase === "lobby" && isInvite && !here.includes(uid);

// repeats the invitation after a reconnect
appSockets.onReturn(({ uid }) => {
  for (const duel of duels.values()) if (isDuelPlayer(duel, uid) && isMissed(duel, uid)) ask(duel, uid);
});

/** Whether a player is in a lobby or a running game. */
export const isInDuel = (uid: number) =>
  [...duels.values()].some((duel) => isDuelPlayer(duel, uid) && duel.phase !== "over" && now() - duel.time < 600_000);
