import { type CrashReport, shortened } from "../../wire/crashReport";
import { registerNative } from "./channel";

/** Reports leave even while the page closes, and nobody waits for them. */
export function registerCrashReports(address: () => string) {
  const reportError = (report: CrashReport) =>
    void navigator.sendBeacon(address(), new URLSearchParams({ ...shortened(report) }));
  registerNative("bugly", { methods: { reportError } });
}
