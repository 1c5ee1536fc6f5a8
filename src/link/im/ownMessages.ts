import { when } from "mobx";
import { Config, setting } from "../../base/phone/Config";
import { toInt, toItems, toObject, toText } from "../../base/read";
import { XhrError } from "../../base/requests/XhrError";
import { LoginEnded } from "../../base/session/LoginEnded";
import { loginLife } from "../../base/session/loginLife";
import { Session } from "../../base/session/Session";
import { engine } from "./engine";

/** Whose messages the engine has open; 0 while it changes over, as nobody knows. */
const openFor = setting("im.openFor", { of: "phone", secret: false });
const areOpen = () => Session.isLogined && Config.getInt(openFor) === Session.uid;

/** So long a list or a tap waits for them. */
const patience = 8000;

/** Accounts of which the engine may speak while it changes over. */
const spokenOf = new Set<number>();

/** Any text means that the engine is connected: some tell no user's number. */
async function open(method: "open" | "connect", argument: object) {
  const login = loginLife();
  const { uid } = Session;
  if (!areOpen()) {
    spokenOf.add(Config.getInt(openFor, uid)).add(uid);
    Config.delete(openFor);
  }
  const answer = await engine.ask(method, argument);
  if (login.aborted || !(answer === true || toText(answer))) return answer;
  spokenOf.clear();
  Config.set(openFor, `${uid}`);
  return answer;
}

/** Where nobody has noted whose messages are open, as before an update, those that were sent tell it. */
async function recognize(login: AbortSignal) {
  const { uid } = Session;
  const isUnsure = () => !login.aborted && !Config.get(openFor) && [...spokenOf].every((one) => one === uid);
  if (!isUnsure()) return;
  for (const { type, targetId } of toItems(await engine.ask("getConversationListByPage", { count: 0, startTime: 0 }), toObject)) {
    const page = await engine.ask("getHistoryMessages", { type, targetId, oldestMessageId: -1, count: 20 });
    const sent = toItems(page, toObject).find((one) => one.messageDirection === "SEND" && toText(one.messageUId));
    if (!sent) continue;
    if (isUnsure() && toInt(sent.senderUserId) === uid) Config.set(openFor, `${uid}`);
    return;
  }
}

/** Opens them before there is a connection, where the engine can do that. */
async function openSooner(login: AbortSignal) {
  if (!(await engine.knows("open"))) await recognize(login);
  else if (!login.aborted) await open("open", { uid: Session.uid });
}

async function untilOpen(login: AbortSignal) {
  if (!Session.isLogined) throw new LoginEnded();
  if (areOpen()) return;
  openSooner(login).catch(() => {}); // the connection opens them as well
  await when(areOpen, { signal: login, timeout: patience }).catch(() => {
    login.throwIfAborted();
    throw new XhrError("Conn");
  });
}

/**
 * The user's own messages. A phone's engine only learns a token, and until that has opened the next account's store it
 * answers with the last one's: whoever asks it meanwhile waits.
 */
export const ownMessages = {
  connect(token: string) {
    if (!areOpen()) openSooner(loginLife()).catch(() => {});
    return open("connect", { token }) as Promise<string | null>;
  },

  async read<Answer>(method: string, argument?: unknown): Promise<Answer> {
    const login = loginLife();
    await untilOpen(login);
    const answer = await engine.ask(method, argument);
    login.throwIfAborted();
    return answer as Answer;
  },

  /** Writes, marks or sends. What was done is told also after the login, or a line that has left would come back as a draft. */
  async change<Answer>(method: string, argument: unknown): Promise<Answer> {
    await untilOpen(loginLife());
    return engine.ask(method, argument) as Promise<Answer>;
  },

  /** Of whom the engine speaks now. */
  get spokenOf(): "user" | "another" | "either" {
    const { uid } = Session;
    const all = [Config.getInt(openFor, uid), ...spokenOf];
    if (all.every((one) => one === uid)) return "user";
    return all.includes(uid) ? "either" : "another";
  },

  /** Fails when the user leaves before. */
  areOpened: () => when(areOpen, { signal: loginLife() }),
};
