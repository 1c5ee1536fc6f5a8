import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

/** `appName`: how the text calls the app and those who run it. */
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

/** The terms of service and the privacy statement, as one text. */
export const PrivacyIntroduceScreen = {
  show: (appName: string, title = "服务和隐私协议") => stack.push("/privacy_introduce", { appName, title }),
};
