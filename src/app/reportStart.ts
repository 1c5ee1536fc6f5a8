import { Config, setting } from "../base/phone/Config";
import { reportEvent, reportStatistics, reportVersion } from "../base/reports/reports";
import { Session } from "../base/session/Session";

/** "1" until the service has been told that the first feed of this start has loaded. */
const isPendingStart = setting("boot.report.first", { of: "phone", secret: false });

function report(isPending: "0" | "1") {
  if (!Session.isLogined) reportVersion();
  reportStatistics("boot.into");
  reportEvent("boot", { tm: 0, bfm: 0, bbtm: 0, bitm: 0 });
  Config.set(isPendingStart, isPending);
}

let isTold = false;
let isFed = false;

export function reportStart() {
  isTold = true;
  report("1");
  if (isFed) report("0");
}

/** Repeats the report of the start after the first feed, which may load before `reportStart` is called. */
export function reportFirstFeed() {
  isFed = true;
  if (isTold && Config.getInt(isPendingStart) > 0) report("0");
}
