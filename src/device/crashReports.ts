import { type CrashReport, shortenCrashReport } from "../../wire/crashReport";
import { registerNative } from "./channel";

/** Registers crash reports. They are sent even while the page closes, and without waiting for a response. */
export function registerCrashReports(address: () => string, app: Pick<CrashReport, "version" | "build">) {
  const reportError = (crash: Pick<CrashReport, "exception" | "stackTrace">) =>
    void navigator.sendBeacon(address(), new URLSearchParams({ ...shortenCrashReport({ ...crash, ...app }) }));
  registerNative("bugly", { methods: { reportError } });
}
