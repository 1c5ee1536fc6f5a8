import { reaction } from "mobx";
import { extraKinds } from "../../../wire/cards";
import type { DuelInvitation } from "../../../wire/duel";
import type { Push } from "../../../wire/pushes";
import type { UntrustedFields } from "../../../wire/replies";
import { clock } from "../../base/clock";
import { eventCenter } from "../../base/events";
import { Util } from "../../base/phone/Util";
import { fromJson, oneOf, toInt, toObject, toText } from "../../base/read";
import { isOutcomeUnknown } from "../../base/requests/XhrError";
import { Toast } from "../../kit/dialogs/Toast";
import { extraOf } from "../../link/im/cards";
import { Im } from "../../link/im/Im";
import { saveMessageAnswer } from "../../link/im/saveMessageAnswer";
import { VoiceSession } from "../../link/VoiceSession";
import { VqWebSocket } from "../../link/VqWebSocket";
import { stack } from "../../toolkit/stack";
import { joinLobby, type LobbyKey } from "./duelApi";
import { offerGameWhenFree } from "./offerGameWhenFree";
import { runningGame } from "./runningGame";

/** A lobby that the service asks the user into. */
export interface LobbyInvitation extends LobbyKey {
  name: string;
  /** The user pays for the game. */
  isActive: boolean;
  /** Agreed upon in a chat, not matched by the service. */
  isInvite: boolean;
}

/** The response to each invitation and the id of its message, both by the invitation's `rid`. */
const states = new Map<string, number>();
const messageIds = new Map<string, number>();
/** Whether the service was last told that the user is free for games. */
let toldFree = true;

/** Whether the app is in front and no call runs, because a game takes the microphone. */
const isFree = () => Util.isAppActive && !VoiceSession.isCalling;
const lobbies = () => stack.entries.filter(({ name }) => name === "/game");

const open = (game: LobbyInvitation) => void stack.push("/game", game, lobbies());

function read(data: UntrustedFields<DuelInvitation>, isInvite: boolean): LobbyInvitation {
  const [to, gid] = [toInt(data.to), toInt(data.gid)];
  const isActive = isInvite ? toInt(data.isActive) > 0 : to <= 0;
  return { gid, to, isActive, isInvite, name: toText(data.name), token: toText(data.token) };
}

/** After a reload in the middle of a game: opens it again, or forgets it if it is over. */
async function comeBack() {
  const game = runningGame.get();
  if (!game || lobbies().length) return;
  try {
    const { status } = await joinLobby(game, new AbortController().signal);
    if (lobbies().length) return;
    if (status === 4) open(game);
    else runningGame.forget();
  } catch (error) {
    if (!isOutcomeUnknown(error)) runningGame.forget(); // without a response, the next connection tries to reopen the game
  }
}

/** Whether the user is in a room's voice channel, where no game is offered to him. */
async function isInRoom() {
  const { ChatRoomData } = await import("../room/session");
  return ChatRoomData.instance?.voice.joined === true;
}

/** Opens the lobby of a game agreed upon in a chat. During a call or in the background, offers it later. */
function hearInvitation(data: UntrustedFields<DuelInvitation>) {
  const game = read(data, true);
  const hasPlace = () => !lobbies().length || runningGame.isOver;
  const enter = () => hasPlace() && open(game);
  if (isFree()) enter();
  else if (hasPlace()) offerGameWhenFree(game.name, isFree, enter);
}

async function hearSocket({ name, data }: Push) {
  const mayOpen = () => isFree() && !lobbies().length;
  if (name === "game.invite.response") hearInvitation(toObject(data));
  else if (name === "game.wait" && data && mayOpen() && !(await isInRoom()) && mayOpen()) open(read(toObject(data), false));
}

const isReading = () => stack.page?.name === "/userChat";
/** Whether a message is recent enough to be shown as news. */
const isFresh = (sentTime: unknown) => clock.now - toInt(sentTime) < 120_000;

/** Saves the response in the invitation's message. Outside of private chats a toast shows a refusal. */
async function hearMessage({ message }: { message: Record<string, unknown> }) {
  if (message.objectName !== "RC:InfoNtf") return;
  const { content, extra } = toObject(message.content);
  const { type, rid, value } = toObject(fromJson(toText(extra)));
  if (oneOf(extraKinds, type) !== "game.response" || rid === undefined || value === undefined) return;
  if (toInt(value) === 2 && !isReading() && isFresh(message.sentTime)) Toast.show(toText(content));
  states.set(toText(rid), toInt(value));
  const messageId = messageIds.get(toText(rid));
  const invitation = messageId && (await Im.getMessage(messageId));
  if (invitation) await saveMessageAnswer(messageId, { ...extraOf(invitation), state: toInt(value) });
}

function tellState() {
  if (isFree() === toldFree) return;
  toldFree = isFree();
  const state = `AppLifecycleState.${Util.appState}`;
  VqWebSocket.instance.send(toldFree ? "GameResume" : "GamePause", { state }).catch(() => {}); // sent again after a reconnect
}

/** Handles offers of games, and the responses to the user's own invitations. */
export const GameController = {
  init() {
    eventCenter.addPermanentListener("Websocket.Event.Message", (event) => void hearSocket(event).catch(reportError));
    eventCenter.addPermanentListener("im.message.received", (event) => void hearMessage(event).catch(console.warn));
    eventCenter.addPermanentListener("Websocket.Event.Connect", (status) => {
      if (status !== "Open") return;
      toldFree = true; // no `GamePause` was sent over the new connection yet
      tellState();
      void comeBack();
    });
    reaction(isFree, tellState);
  },
  /** 0 until the invitation is answered. */
  getGameState: (rid: string) => states.get(rid) ?? 0,
  saveMessageId: (rid: string, messageId: number) => void messageIds.set(rid, messageId),
};
