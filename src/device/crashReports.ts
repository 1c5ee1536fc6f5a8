import { type CrashReport, shortenCrashReport } from "../../wire/crashReport";
import { registerNative } from "./channel";

/** Reports leave even while the page closes, and nobody waits for them. */
export function registerCrashReports(address: () => string, app: Pick<CrashReport, "version" | "build">) {
  const reportError = (crash: Pick<CrashReport, "exception" | "stackTrace">) =>
    void navigator.sendBeacon(address(), new URLSearchParams({ ...shortenCrashReport({ ...crash, ...app }) }));
  registerNative("bugly", { methods: { reportError } });
}
