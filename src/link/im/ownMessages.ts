import { when } from "mobx";
import type { ConversationType } from "../../../wire/im";
import { Config, setting } from "../../base/phone/Config";
import { toInt, toItems, toObject, toText } from "../../base/read";
import { XhrError } from "../../base/requests/XhrError";
import { LoginEnded } from "../../base/session/LoginEnded";
import { loginLife } from "../../base/session/loginLife";
import { Session } from "../../base/session/Session";
import type { ChannelResult } from "../../device/channel";
import { type EngineCall, engine, type Method } from "./engine";

/** The account whose messages the engine has open; 0 while it changes accounts. */
const openFor = setting("im.openFor", { of: "phone", secret: false });
const areOpen = () => Session.isLogined && Config.getInt(openFor) === Session.uid;

/** How long a list or a tap waits for the messages, in milliseconds. */
const maxWait = 8000;

/** The accounts that events of the engine may concern while it changes accounts. */
const spokenOf = new Set<number>();

/** Opens the user's messages. Any text in the response means success, as some engines send no user id. */
async function open<Name extends "open" | "connect">(...call: EngineCall<Name>) {
  const login = loginLife();
  const { uid } = Session;
  if (!areOpen()) {
    spokenOf.add(Config.getInt(openFor, uid)).add(uid);
    Config.delete(openFor);
  }
  const answer = await engine.ask(...call);
  if (login.aborted || !(answer === true || toText(answer))) return answer;
  spokenOf.clear();
  Config.set(openFor, `${uid}`);
  return answer;
}

/** Finds out by a sent message whose messages are open, if `openFor` was never stored, as after an update. */
async function recognize(login: AbortSignal) {
  const { uid } = Session;
  const isUnsure = () => !login.aborted && !Config.get(openFor) && [...spokenOf].every((one) => one === uid);
  if (!isUnsure()) return;
  for (const { type, targetId } of toItems(await engine.ask("getConversationListByPage", { count: 0, startTime: 0 }), toObject)) {
    const chat = { type: type as ConversationType, targetId: toText(targetId) };
    const page = await engine.ask("getHistoryMessages", { ...chat, oldestMessageId: -1, count: 20 });
    const sent = toItems(page, toObject).find((one) => one.messageDirection === "SEND" && toText(one.messageUId));
    if (!sent) continue;
    if (isUnsure() && toInt(sent.senderUserId) === uid) Config.set(openFor, `${uid}`);
    return;
  }
}

/** Opens the messages before there is a connection, if the engine can do that. */
async function openSooner(login: AbortSignal) {
  if (!(await engine.knows("open"))) await recognize(login);
  else if (!login.aborted) await open("open", { uid: Session.uid });
}

async function untilOpen(login: AbortSignal) {
  if (!Session.isLogined) throw new LoginEnded();
  if (areOpen()) return;
  openSooner(login).catch(() => {}); // a failure does not matter, as the connection opens the messages as well
  await when(areOpen, { signal: login, timeout: maxWait }).catch(() => {
    login.throwIfAborted();
    throw new XhrError("Conn");
  });
}

/** Access to the user's own messages. Waits until they are open, as engines read the last account's before. */
export const ownMessages = {
  connect(token: string) {
    if (!areOpen()) openSooner(loginLife()).catch(() => {});
    return open("connect", { token });
  },

  async read<Name extends Method>(...call: EngineCall<Name>): ChannelResult<"rongcloud", Name> {
    const login = loginLife();
    await untilOpen(login);
    const answer = await engine.ask(...call);
    login.throwIfAborted();
    return answer;
  },

  /** Writes, marks or sends messages. Resolves even after the logout, or else a sent message would return as a draft. */
  async change<Name extends Method>(...call: EngineCall<Name>): ChannelResult<"rongcloud", Name> {
    await untilOpen(loginLife());
    return engine.ask(...call);
  },

  /** Whom the engine's events concern now. "either": the user or another account. */
  get spokenOf(): "user" | "another" | "either" {
    const { uid } = Session;
    const all = [Config.getInt(openFor, uid), ...spokenOf];
    if (all.every((one) => one === uid)) return "user";
    return all.includes(uid) ? "either" : "another";
  },

  /** Resolves when the user's messages are open. Rejects if he logs out before. */
  areOpened: () => when(areOpen, { signal: loginLife() }),
};
