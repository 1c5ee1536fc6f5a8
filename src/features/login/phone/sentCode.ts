import { codeLife } from "../../../../wire/login";
import { clock } from "../../../base/clock";
import { Config, setting } from "../../../base/phone/Config";
import { fromJson, oneOf, toInt, toMap, toText } from "../../../base/read";
import type { PhoneUse } from "../../../kit/login/smsApi";
import { after } from "../../../toolkit/timers";

export interface SentCode {
  mobile: string;
  type: PhoneUse;
  /** Belongs to the code, which only its reader knows. */
  token: string;
  /** When it was sent, in milliseconds by the service's clock. */
  at: number;
}

const kept = setting("login.code", { of: "account", secret: true });
const uses: readonly PhoneUse[] = ["login", "bind", "safe_bind"];
/** This page has sent it, or gone on with it: a new wish for a code is meant so. */
let isKnown = false;
let waiting = new AbortController();

function read(): SentCode | undefined {
  const { mobile, type, token, at } = toMap(fromJson(Config.get(kept)));
  const code = { mobile: toText(mobile), type: oneOf(uses, type, "login"), token: toText(token), at: toInt(at) };
  return code.token && clock.isNear(code.at, codeLife) ? code : undefined;
}

/** The last login code that was sent: a phone may drop the page while its user looks for the text message. */
export const sentCode = {
  /** What an earlier page has left, as long as it holds. */
  get left(): SentCode | undefined {
    return isKnown ? undefined : read();
  },
  goOn() {
    isKnown = true;
  },
  keep(code: Omit<SentCode, "at">) {
    isKnown = true;
    Config.set(kept, JSON.stringify({ ...code, at: clock.now }));
    sentCode.endInTime();
  },
  forget() {
    waiting.abort();
    if (Config.get(kept) !== undefined) Config.delete(kept);
  },
  /** Also called at each start: nobody may come back to the page that has kept it. */
  endInTime() {
    const code = read();
    if (!code) return sentCode.forget();
    waiting.abort();
    waiting = new AbortController();
    after(code.at + codeLife - clock.now, waiting.signal, sentCode.forget);
  },
};
