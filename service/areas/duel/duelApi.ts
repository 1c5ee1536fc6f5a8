/*
 * Connects the duel modules to the outside: commands, the app's requests and socket events, and
 * the rules for voice channels. Most handlers find the duel first, by `rid` or by the player's
 * key, check that the user plays in it, and leave the change itself to `lobby.ts` or `board.ts`. A
 * player gets his lobby and voice keys from "game/join" and his board key from "game/enter", which
 * refuses while the lobby is still open.
 */
import type { DuelParams } from "../../../wire/duel";
import { api } from "../../server/api";
import { appSockets } from "../../server/clientSockets";
import { registerCommand } from "../../server/control";
import { voiceRules } from "../../voice/voice";
import { accounts } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { makeMove } from "./board";
import { type Duel, duelKey, duelName, duelSide, duels, findDuelByKey, isDuelPlayer, opponentOf, requireDuel } from "./duels";
import { loadGamePackage } from "./loadGamePackage";
import {
  enterLobby,
  isInviteeOnCall,
  leaveLobby,
  markDuelPlayerReady,
  openLobby,
  quitDuel,
  removeIdlePartner,
  switchLobbySocket,
  tellLobbyClosed,
} from "./lobby";
import { duelPlayerOf } from "./scores";
import { hasUnseenResult } from "./tables";

declare module "../../server/control" {
  interface Commands {
    /** Opens a lobby for two players, the one who pays first. Without a second one a partner is sought. */
    duel(args: { gid: string; uids: [number, number?]; timeout?: number }): string;
    /**
     * Lets a player without a browser join an open lobby and begin, or make the move `wish`. Returns false if that is
     * impossible.
     */
    duelist(args: { uid: number; wish?: unknown }): boolean;
  }
}

// A missing second uid becomes 0, the mark in `players` for a place that is still free.
registerCommand(
  "duel",
  ({ uids: [payer, other = 0], ...rest }) => openLobby({ ...rest, players: [payer, other], isInvite: false }).rid,
);

registerCommand("duelist", ({ uid, wish }) => {
  // Takes the last matching duel in the map, and only one whose opponent is already present, so
  // this command does not enter an empty lobby.
  const duel = [...duels.values()].findLast((duel) => isDuelPlayer(duel, uid) && duel.here.includes(opponentOf(duel, uid)));
  if (!duel) return false;
  // Passing the current number of moves as the index means that only the turn decides here: out of
  // turn, the result is false.
  if (duel.phase === "board") return makeMove(duel, duelSide(duel, uid), duel.moves.length, wish);
  enterLobby(duel, uid);
  markDuelPlayerReady(uid);
  return true;
});

const playerBy = (uid: number) => {
  const who = accounts.get(uid);
  return who && duelPlayerOf(who);
};

/** The state of a lobby. `wire/duel.ts` explains the numbers. */
function statusFor(uid: number, duel: Duel) {
  const other = opponentOf(duel, uid);
  const { phase, here, started } = duel;
  // An ended game counts like a running one until this player has seen its result.
  if (phase === "board" || hasUnseenResult(duel, uid)) return 4;
  // The user's own readiness comes first: if both are ready but the board has not begun, each of
  // them gets 2, not 3.
  if (started.includes(uid)) return 2;
  if (started.includes(other)) return 3;
  return here.includes(uid) && here.includes(other) ? 1 : 0;
}

api("game/join", ({ me, form }) => {
  const duel = findDuelByKey("lobby", me.uid, form.token);
  if (!duel) throw new Refusal("游戏已结束");
  const { rid, gid, here, timeout } = duel;
  const other = opponentOf(duel, me.uid);
  // The opponent's profile is left out until he is in the lobby, even if his uid is already known.
  const to = here.includes(other) ? playerBy(other) : undefined;
  return {
    status: statusFor(me.uid, duel),
    rid,
    gid: Number(gid),
    token: duelKey(duel, "lobby", me.uid),
    timeout,
    game: { name: duelName(duel) },
    agoraToken: duelKey(duel, "voice", me.uid),
    me: duelPlayerOf(me),
    ...(to && { to }),
    ...(isInviteeOnCall(duel, other) && { calling: 1 }),
  };
});

api("game/profile", ({ me, form }) => {
  const to = playerBy(form.uid);
  if (!to) throw new Refusal("对方已离开，无法加入");
  return { me: duelPlayerOf(me), to };
});

api("game/enter", async ({ me, form, origin }) => {
  const duel = requireDuel(form.rid, me.uid);
  // Only the lobby phase is refused, so a game that is over can still be opened. `duel.gid` is a
  // string and the form's is compared as a number.
  if (duel.phase === "lobby" || Number(duel.gid) !== form.gid) throw new Refusal("游戏还没有开始");
  const players = duel.players.map((uid) => {
    const { name = "", icon = "" } = accounts.get(uid) ?? {};
    return { uid, name, icon: `${origin}/storage/${icon}!head150` };
  });
  // Only the leading "http" is replaced, so "https" turns into "wss" and stays encrypted.
  const address = `${origin.replace(/^http/, "ws")}/duel`;
  const params: DuelParams = { uid: me.uid, players, address, token: duelKey(duel, "board", me.uid) };
  const { zip, pathName } = await loadGamePackage(duel.gid);
  return { uri: `${origin.replace("//api.", "//game.")}/game/${zip}`, game: { zip, pathName, params } };
});

appSockets.on("gameLogin", ({ me, socket }, { token }) => {
  if (!me) throw new Refusal("游戏已结束");
  const duel = findDuelByKey("lobby", me.uid, token);
  if (duel) switchLobbySocket(socket, duel, me.uid);
  else tellLobbyClosed(me.uid); // the token is invalid, for example because another player has the place
});
appSockets.on("gameJoin", ({ me }) => me && markDuelPlayerReady(me.uid));
appSockets.on("gameTimeout", ({ me }) => me && removeIdlePartner(me.uid));
// Both calls are needed because the game may begin just as the player closes his lobby:
// `leaveLobby` deals with an open lobby, `quitDuel` with a game that has begun.
appSockets.on("gameLogout", ({ me }, { complete }) => {
  if (!me || complete) return;
  leaveLobby(me.uid);
  quitDuel(me.uid);
});

/** Tells the other player whether the microphone is on. */
appSockets.on("gameAudio", ({ me }, { rid, enabled }) => {
  // The keys of `duels` are strings, so a numeric `rid` from the client must be converted.
  const duel = duels.get(`${rid}`);
  if (!me || !duel || !isDuelPlayer(duel, me.uid)) return;
  appSockets.push(opponentOf(duel, me.uid), "game.audio.enabled", {
    rid: duel.rid,
    uid: me.uid,
    enabled: Number(Boolean(enabled)),
  });
});

// The channel's name is the duel's `rid`. The key depends on the player's ended logins, so a voice
// token from before such an end no longer admits him.
voiceRules.push({
  admits(token, channel, uid) {
    const duel = duels.get(channel);
    return duel !== undefined && isDuelPlayer(duel, uid) && duelKey(duel, "voice", uid) === token;
  },
  hears(channel, uid) {
    const duel = duels.get(channel);
    return duel !== undefined && isDuelPlayer(duel, uid);
  },
});
