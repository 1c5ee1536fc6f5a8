import { registerNative } from "./channel";

/** Reports leave even while the page closes, and nobody waits for them. */
export function registerCrashReports(address: () => string) {
  const reportError = (report: Record<string, string>) => void navigator.sendBeacon(address(), new URLSearchParams(report));
  registerNative("bugly", { methods: { reportError } });
}
