import { Config, setting } from "../../base/phone/Config";
import { fromJson, toInt, toObject, toText } from "../../base/read";
import { Session } from "../../base/session/Session";
import { PlatformException } from "../../device/channel";
import type { SafePromise } from "../../toolkit/SafePromise";
import { JsTimer } from "../../toolkit/timers";
import { Rongcloud } from "./Rongcloud";
import { fetchToken } from "./tokenApi";

/** JSON with `uid` and `token`, stored for later starts with the same login. */
const imToken = setting("Im.Token", { of: "account", secret: true });

function storedToken(uid: number): string | undefined {
  const stored = toObject(fromJson(Config.get(imToken)));
  return toInt(stored.uid) === uid ? toText(stored.token) || undefined : undefined;
}

let retry: number | undefined;

/** Connects the logged-in user to the messaging service. Tries again until it works, or the user logs out. */
export function login(): SafePromise<boolean>;
export async function login() {
  JsTimer.clearTimeout(retry);
  if (!Session.isLogined) return false;
  const { uid } = Session;
  const hasLeft = () => !Session.isLogined || Session.uid !== uid;
  try {
    let token = storedToken(uid);
    if (!token) {
      token = await fetchToken(uid);
      if (hasLeft()) return false;
      await Config.set(imToken, JSON.stringify({ uid, token }));
    }
    if (hasLeft()) return false;
    const user = await connect(token);
    return !hasLeft() && user !== "";
  } catch (error) {
    if (hasLeft()) return false;
    console.warn("The messaging service is not open yet", error);
    JsTimer.clearTimeout(retry);
    retry = JsTimer.setTimeout(login, 1000);
    return false;
  }
}

/** Connects, and deletes the token if that fails. */
async function connect(token: string): Promise<string> {
  try {
    const user = await Rongcloud.connect(token);
    if (user == null) throw new PlatformException("refused");
    return user;
  } catch (error) {
    forgetToken();
    throw error;
  }
}

export const forgetToken = () => Config.delete(imToken);
