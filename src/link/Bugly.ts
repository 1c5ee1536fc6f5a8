import { LoginEnded } from "../base/session/LoginEnded";
import { MethodChannel } from "../device/channel";

const channel = new MethodChannel("bugly");

/** Sends home what nobody caught. */
export const Bugly = {
  /** Before anything else, so that a failing start is reported too. */
  setup() {
    addEventListener("error", ({ error }) => error && Bugly.reportError(error));
    addEventListener("unhandledrejection", ({ reason }) => Bugly.reportError(reason));
  },

  /** Completes at once. A report that cannot leave is dropped, lest it report itself. */
  reportError(error: unknown) {
    if (error instanceof LoginEnded) return; // it is no fault
    const stackTrace = `${error instanceof Error ? (error.stack ?? null) : null}`;
    channel.invokeMethod("reportError", { exception: `${error}`, stackTrace }).catch(() => {});
  },
};
