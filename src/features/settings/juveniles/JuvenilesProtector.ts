import { Config, setting } from "../../../base/phone/Config";
import { Util } from "../../../base/phone/Util";
import { VoiceSession } from "../../../link/VoiceSession";
import { runEvery } from "../../../toolkit/timers";
import { blockApp } from "./blockApp";
import { JuvenilesMode } from "./JuvenilesMode";

/** Used minutes of a day, by all accounts of this device together. */
const usedMinutes = (day: string) => setting(`UsedMinutes:${day}`, { of: "phone", secret: false });

const maxMinutes = 40;

/**
 * In youth mode, blocks the app at night and after 40 minutes a day. The night is only checked at the start
 * of the app, so that it interrupts no conversation.
 */
export function enforceYouthMode() {
  if (!JuvenilesMode.isActive()) return;
  // biome-ignore lint/plugin: the phone's own time decides whether it is night
  const now = new Date();
  if (now.getHours() >= 22 || now.getHours() < 6) return blockApp("night");
  const key = usedMinutes(`${now.getFullYear()}-${now.getMonth() + 1}-${now.getDate()}`);
  if (Config.getInt(key) >= maxMinutes) return blockApp("day");
  const counting = new AbortController();
  runEvery(60_000, counting.signal, () => {
    const isUsed = Util.isAppActive || VoiceSession.isAnyOpen; // a room or a call is also heard in the background
    if (!isUsed || !JuvenilesMode.isActive()) return; // this timer outlives a logout
    const used = Config.getInt(key) + 1;
    Config.set(key, `${used}`);
    if (used < maxMinutes) return;
    counting.abort();
    blockApp("day");
  });
}
