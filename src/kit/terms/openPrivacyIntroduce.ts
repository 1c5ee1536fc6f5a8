import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

/** `appName`: the name for the app and its operator in the text. */
export interface PrivacyStatement {
  appName: string;
  title: string;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/privacy_introduce": { args: PrivacyStatement };
  }
}

registerScreen("/privacy_introduce", () => import("./PrivacyIntroduceScreen"));

/** Shows the terms of service and the privacy statement as one text. */
export const PrivacyIntroduceScreen = {
  show: (appName: string, title = "服务和隐私协议") => stack.push("/privacy_introduce", { appName, title }),
};
