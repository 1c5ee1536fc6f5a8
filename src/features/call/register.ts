import { registerManager } from "../../base/managers";
import { showError } from "../../kit/dialogs/Toast";
import { abortIfLeft } from "../../toolkit/abortIfLeft";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import "./callEndingOf";

export interface CallScreenArgs {
  type: string;
  targetId: number;
  token: string;
  channelName: string;
  messageId: number;
  isActive: boolean;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/phone": { args: CallScreenArgs };
  }
}

declare module "../../base/managers" {
  interface MainManager {
    openPhoneScreen(call: CallScreenArgs): PageResult;
  }

  interface ChatManager {
    openCall(uid: number): PageResult;
  }
}

registerScreen("/phone", () => import("./PhoneScreen"), { isDark: true });

registerManager("main", {
  /** Shows one call at a time. Another caller gets the reason "Busy". */
  async openPhoneScreen(call) {
    const open = stack.entries.find(({ name }) => name === "/phone")?.args as CallScreenArgs | undefined;
    if (!open) await stack.push("/phone", call);
    else if (open.channelName !== call.channelName) (await import("./callApi")).leaveCall(call.channelName, "Busy");
    else open.messageId ||= call.messageId; // both sides have called at once, and only one invitation was sent
  },
});

registerManager("chat", {
  openCall: (uid) =>
    abortIfLeft(import("./openCall"))
      .then(({ openCall }) => openCall(uid))
      .catch(showError),
});
