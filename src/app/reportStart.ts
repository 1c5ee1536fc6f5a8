import { Config } from "../base/Config";
import { reportEvent, reportStatistics, reportVersion } from "../base/reports";
import { Session } from "../base/Session";

declare module "../base/Config" {
  interface Settings {
    /** "1" until the first feed has told the service that the app is of use. */
    "boot.report.first": string;
  }
}

/** The first feed tells the same once more, when it is here. */
export function reportStart() {
  Config.set("boot.report.first", "1").catch(reportError);
  if (!Session.isLogined) reportVersion();
  reportStatistics("boot.into");
  reportEvent("boot", { tm: 0, bfm: 0, bbtm: 0, bitm: 0 });
}
