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
import { VqWebSocket } from "../../link/VqWebSocket";
import { stack } from "../../toolkit/stack";
import type { Invited } from "./duelApi";

declare module "../../base/events" {
  interface EventMap {
    /** Something that must not be disturbed takes the phone's sound, or gives it back, by its name. */
    "System.Audio.Used": string;
    "System.Audio.Unused": string;
  }
}

/** A lobby that the service asks the user into. */
export interface Game extends Invited {
  name: string;
  /** He pays for the game. */
  isActive: boolean;
  /** It was agreed upon in a chat. */
  isInvite: boolean;
}

const audioUsers = new Set<string>();
/** By the invitation's `rid`: what was answered, and the message that shows it. */
const states = new Map<string, number>();
const messageIds = new Map<string, number>();
/** What the service believes: whether games may be offered. */
let toldFree = true;
/** The open page shows how its game has ended: the next one may take its place. */
let isOver = false;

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

async function hearSocket({ name, data }: Push) {
  const mayOpen = () => Util.isAppActive && !lobbies().length;
  if (name === "game.end") isOver = true;
  else if (name === "game.invite.response" && (mayOpen() || (Util.isAppActive && isOver))) open(toMap(data), true);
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

async function tellState() {
  const isFree = Util.isAppActive && !audioUsers.size;
  if (isFree === toldFree) return;
  await VqWebSocket.instance.send(isFree ? "GameResume" : "GamePause", { state: `AppLifecycleState.${Util.appState}` });
  toldFree = isFree;
}
const evaluate = () => void tellState().catch(() => {}); // the next line asks again

/** Hears of games that the user is asked to, and of what became of his invitations. */
export const GameController = {
  init() {
    eventCenter.addListener("Websocket.Event.Message", (event) => void hearSocket(event).catch(reportError));
    eventCenter.addListener("im.message.received", (event) => void hearMessage(event).catch(console.warn));
    eventCenter.addListener("Websocket.Event.Connect", (status) => {
      if (status !== "Open") return;
      toldFree = true; // on a new line, which may be another account's, nothing was told yet
      evaluate();
    });
    eventCenter.addListener("System.Audio.Used", (user) => {
      audioUsers.add(user);
      evaluate();
    });
    eventCenter.addListener("System.Audio.Unused", (user) => {
      audioUsers.delete(user);
      evaluate();
    });
  },
  /** 0 while nobody has answered. */
  getGameState: (rid: string) => states.get(rid) ?? 0,
  saveMessageId: (rid: string, messageId: number) => void messageIds.set(rid, messageId),
};
