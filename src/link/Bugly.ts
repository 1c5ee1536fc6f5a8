import { LoginEnded } from "../base/session/LoginEnded";
import { MethodChannel } from "../device/channel";

const channel = new MethodChannel("bugly");

/** Reports uncaught errors to the service. */
export const Bugly = {
  /** Starts listening for errors. Called before anything else, so that a failing start is reported, too. */
  setup() {
    addEventListener("error", ({ error }) => error && Bugly.reportError(error));
    addEventListener("unhandledrejection", ({ reason }) => Bugly.reportError(reason));
  },

  /** Reports an error, without waiting. A report that cannot be sent is dropped, or it would report itself. */
  reportError(error: unknown) {
    if (error instanceof LoginEnded) return; // an ended login is no error
    const stackTrace = `${error instanceof Error ? (error.stack ?? null) : null}`;
    channel.invokeMethod("reportError", { exception: `${error}`, stackTrace }).catch(() => {});
  },
};
