import { eventCenter } from "../../../base/events";
import { Config, setting } from "../../../base/phone/Config";
import { Util } from "../../../base/phone/Util";
import { stack } from "../../../toolkit/stack";
import { JsTimer } from "../../../toolkit/timers";
import { JuvenilesMode } from "./JuvenilesMode";

/** Of a day, by all accounts of this device. */
const usedMinutes = (day: string) => setting(`UsedMinutes:${day}`, { of: "phone", secret: false });

const longest = 40;

let next: number | undefined;

/** Each minute asks anew, as the mode may end and the night begin while the app is open. */
export function guardJuveniles(passed = 0) {
  JsTimer.clearTimeout(next);
  if (!JuvenilesMode.isActive()) return;
  const now = new Date();
  const key = usedMinutes(`${now.getFullYear()}-${now.getMonth() + 1}-${now.getDate()}`);
  const used = Config.getInt(key) + passed;
  if (passed) Config.set(key, `${used}`);
  const limit = now.getHours() >= 22 || now.getHours() < 6 ? "night" : used >= longest ? "day" : undefined;
  if (limit) stack.push("/juvenilesBlock", { limit });
  else next = JsTimer.setTimeout(() => guardJuveniles(Util.isAppActive ? 1 : 0), 60_000);
}

// else a way out and in again would end the limits
eventCenter.addListener("event.login", () => guardJuveniles());
