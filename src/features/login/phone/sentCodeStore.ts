import { smsCodeLifeMs } from "../../../../wire/login";
import { clock } from "../../../base/clock";
import { Config, setting } from "../../../base/phone/Config";
import { fromJson, oneOf, toInt, toObject, toText } from "../../../base/read";
import type { SmsCodePurpose } from "../../../kit/login/smsApi";
import { runAfter } from "../../../toolkit/timers";

export interface SentCode {
  mobile: string;
  type: SmsCodePurpose;
  /** Sent to the service together with the code. */
  token: string;
  /** When the code was sent, in milliseconds by the service's clock. */
  at: number;
}

const kept = setting("login.code", { of: "account", secret: true });
const uses: readonly SmsCodePurpose[] = ["login", "bind", "safe_bind"];
/** Whether the code was sent or restored since the app started. `pending` then no longer offers it. */
let isKnown = false;
let waiting = new AbortController();

function read(): SentCode | undefined {
  const { mobile, type, token, at } = toObject(fromJson(Config.get(kept)));
  const code = { mobile: toText(mobile), type: oneOf(uses, type, "login"), token: toText(token), at: toInt(at) };
  return code.token && clock.isNear(code.at, smsCodeLifeMs) ? code : undefined;
}

/** The last code that was sent. Phones drop the page while the user reads the text message. */
export const sentCodeStore = {
  /** The code from before the app was restarted, as long as it is valid. */
  get pending(): SentCode | undefined {
    return isKnown ? undefined : read();
  },
  takeOver() {
    isKnown = true;
  },
  keep(code: Omit<SentCode, "at">) {
    isKnown = true;
    Config.set(kept, JSON.stringify({ ...code, at: clock.now }));
    sentCodeStore.expireInTime();
  },
  forget() {
    waiting.abort();
    if (Config.get(kept) !== undefined) Config.delete(kept);
  },
  /** Deletes the code when it expires. Also called at each start of the app. */
  expireInTime() {
    const code = read();
    if (!code) return sentCodeStore.forget();
    waiting.abort();
    waiting = new AbortController();
    runAfter(code.at + smsCodeLifeMs - clock.now, waiting.signal, sentCodeStore.forget);
  },
};
