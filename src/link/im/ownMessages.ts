import { when } from "mobx";
import { Config, setting } from "../../base/phone/Config";
import { toInt } from "../../base/read";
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

async function open(method: "open" | "connect", argument: object) {
  const login = loginLife();
  if (!areOpen()) Config.delete(openFor);
  const answer = await engine.ask(method, argument);
  const isOwn = answer === true || toInt(answer) === Session.uid;
  if (isOwn && !login.aborted) Config.set(openFor, `${Session.uid}`);
  return answer;
}

async function untilOpen(login: AbortSignal) {
  if (!Session.isLogined) throw new LoginEnded();
  if (areOpen()) return;
  if (await engine.knows("open")) await open("open", { uid: Session.uid });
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
  connect: (token: string) => open("connect", { token }) as Promise<string | null>,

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

  /** The engine still speaks of the last account. */
  get areOthers() {
    const owner = Config.getInt(openFor);
    return Session.isLogined && owner > 0 && owner !== Session.uid;
  },
};
