import { Config, setting } from "../../../base/phone/Config";
import { Util } from "../../../base/phone/Util";
import { VoiceSession } from "../../../link/VoiceSession";
import { runEvery } from "../../../toolkit/timers";
import { blockApp } from "./blockApp";
import { JuvenilesMode } from "./JuvenilesMode";

/** Of a day, by all accounts of this device. */
const usedMinutes = (day: string) => setting(`UsedMinutes:${day}`, { of: "phone", secret: false });

const longest = 40;

/** Looks once, as the app starts: nobody who turns the mode on is locked out at once, and no night begins in the middle of a word. */
export function guardJuveniles() {
  if (!JuvenilesMode.isActive()) return;
  // biome-ignore lint/plugin: it is night when this phone says so
  const now = new Date();
  if (now.getHours() >= 22 || now.getHours() < 6) return blockApp("night");
  const key = usedMinutes(`${now.getFullYear()}-${now.getMonth() + 1}-${now.getDate()}`);
  if (Config.getInt(key) >= longest) return blockApp("day");
  const counting = new AbortController();
  runEvery(60_000, counting.signal, () => {
    const isUsed = Util.isAppActive || VoiceSession.isAnyOpen; // a room or a call is heard behind another app, too
    if (!isUsed || !JuvenilesMode.isActive()) return; // whoever logs out and in again is counted on
    const used = Config.getInt(key) + 1;
    Config.set(key, `${used}`);
    if (used < longest) return;
    counting.abort();
    blockApp("day");
  });
}
