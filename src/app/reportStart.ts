import { Config } from "../base/Config";
import { reportEvent, reportStatistics, reportVersion } from "../base/reports";
import { Session } from "../base/Session";

declare module "../base/Config" {
  interface Settings {
    /** "1" until the first feed has told the service that the app is of use. */
    "boot.report.first": string;
  }
}

function report(isPending: "0" | "1") {
  if (!Session.isLogined) reportVersion();
  reportStatistics("boot.into");
  reportEvent("boot", { tm: 0, bfm: 0, bbtm: 0, bitm: 0 });
  Config.set("boot.report.first", isPending).catch(reportError);
}

export const reportStart = () => report("1");

/** Tells the same once more, now that there is something to see. */
export function reportFirstFeed() {
  if (Config.getInt("boot.report.first") > 0) report("0");
}
