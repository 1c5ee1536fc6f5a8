import { reaction } from "mobx";
import { extraKinds } from "../../../wire/cards";
import type { DuelOffer } from "../../../wire/duel";
import type { Push } from "../../../wire/pushes";
import type { Fields } from "../../../wire/replies";
import { eventCenter } from "../../base/events";
import { Util } from "../../base/phone/Util";
import { fromJson, oneOf, toInt, toMap, toText } from "../../base/read";
import { Toast } from "../../kit/dialogs/Toast";
import { extraOf } from "../../link/im/cards";
import { Im } from "../../link/im/Im";
import { keepAnswer } from "../../link/im/keepAnswer";
import { VoiceSession } from "../../link/VoiceSession";
import { VqWebSocket } from "../../link/VqWebSocket";
import { stack } from "../../toolkit/stack";
import type { Invited } from "./duelApi";
import { offerLater } from "./offerLater";

/** A lobby that the service asks the user into. */
export interface Game extends Invited {
  name: string;
  /** He pays for the game. */
  isActive: boolean;
  /** It was agreed upon in a chat. */
  isInvite: boolean;
}

/** By the invitation's `rid`: what was answered, and the message that shows it. */
const states = new Map<string, number>();
const messageIds = new Map<string, number>();
/** What the service believes: whether games may be offered. */
let toldFree = true;
/** The open page shows how its game has ended: the next one may take its place. */
let isOver = false;

/** He looks, and is not on the phone: a game takes the microphone. */
const isFree = () => Util.isAppActive && !VoiceSession.isCalling;
const lobbies = () => stack.entries.filter(({ name }) => name === "/game");

function open(data: Fields<DuelOffer>, isInvite: boolean) {
  const [to, gid] = [toInt(data.to), toInt(data.gid)];
  const isActive = isInvite ? toInt(data.isActive) > 0 : to <= 0;
  isOver = false;
  stack.push("/game", { gid, to, isActive, isInvite, name: toText(data.name), token: toText(data.token) }, lobbies());
}

/** Nobody is called out of a room in which he talks. */
async function isInRoom() {
  const { ChatRoomData } = await import("../room/session");
  return ChatRoomData.instance?.voice.joined === true;
}

/** A friend has agreed to play, or waits for who has: that is not lost by a call, nor does it end one. */
function hearInvitation(data: Fields<DuelOffer>) {
  const hasPlace = () => !lobbies().length || isOver;
  const enter = () => hasPlace() && open(data, true);
  if (isFree()) enter();
  else if (VoiceSession.isCalling && hasPlace()) offerLater(toText(data.name), isFree, enter);
}

async function hearSocket({ name, data }: Push) {
  const mayOpen = () => isFree() && !lobbies().length;
  if (name === "game.end") isOver = true;
  else if (name === "game.invite.response") hearInvitation(toMap(data));
  else if (name === "game.wait" && data && mayOpen() && !(await isInRoom()) && mayOpen()) open(toMap(data), false);
}

const isReading = () => stack.page?.name === "/userChat";
/** Later it is no news any more. */
const isFresh = (sentTime: unknown) => VqWebSocket.instance.unix * 1000 - toInt(sentTime) < 120_000;

/** Writes the answer into the invitation, also while its chat is closed. Who waits elsewhere reads that nobody will come. */
async function hearMessage({ message }: { message: Record<string, unknown> }) {
  if (message.objectName !== "RC:InfoNtf") return;
  const { content, extra } = toMap(message.content);
  const { type, rid, value } = toMap(fromJson(toText(extra)));
  if (oneOf(extraKinds, type) !== "game.response" || rid === undefined || value === undefined) return;
  if (toInt(value) === 2 && !isReading() && isFresh(message.sentTime)) Toast.show(toText(content));
  states.set(toText(rid), toInt(value));
  const messageId = messageIds.get(toText(rid));
  const invitation = messageId && (await Im.getMessage(messageId));
  if (invitation) await keepAnswer(messageId, { ...extraOf(invitation), state: toInt(value) });
}

function tellState() {
  if (isFree() === toldFree) return;
  toldFree = isFree();
  const state = `AppLifecycleState.${Util.appState}`;
  VqWebSocket.instance.send(toldFree ? "GameResume" : "GamePause", { state }).catch(() => {}); // the next line hears it anew
}

/** Hears of games that the user is asked to, and of what became of his invitations. */
export const GameController = {
  init() {
    eventCenter.addListener("Websocket.Event.Message", (event) => void hearSocket(event).catch(reportError));
    eventCenter.addListener("im.message.received", (event) => void hearMessage(event).catch(console.warn));
    eventCenter.addListener("Websocket.Event.Connect", (status) => {
      if (status !== "Open") return;
      toldFree = true; // on a new line, which may be another account's, nothing was told yet
      tellState();
    });
    reaction(isFree, tellState);
  },
  /** 0 while nobody has answered. */
  getGameState: (rid: string) => states.get(rid) ?? 0,
  saveMessageId: (rid: string, messageId: number) => void messageIds.set(rid, messageId),
};
