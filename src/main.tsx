import "@fontsource/nunito-sans/latin-500.css";
import "@fontsource/nunito-sans/latin-600.css";
import "@fontsource/nunito-sans/latin-700.css";
import { StrictMode } from "react";
import { createRoot } from "react-dom/client";
import { moveAway, wantedHere } from "./app/Moved";
import { Config } from "./base/Config";
import { DeviceInfo } from "./base/DeviceInfo";
import { deployment, start } from "./base/deployment";
import { LocalStorage } from "./base/LocalStorage";
import { device, platform } from "./base/platform";
import { Session } from "./base/Session";
import { Constant } from "./base/System";
import "./base/theme.css";
import { startBackground } from "./device/background";
import { registerHost } from "./device/host";
import { VqWebSocket } from "./link/VqWebSocket";
import { tieBrowserBack } from "./toolkit/browserBack";
import { screen } from "./toolkit/PageStack";
import { PhoneFrame } from "./toolkit/PhoneFrame";
import "./toolkit/pressable.css";
import { stack } from "./toolkit/stack";

declare module "./toolkit/PageStack" {
  interface Screens {
    "/": { args: object };
  }
}

import.meta.glob("./features/*/register.ts", { eager: true });
screen("/", () => import("./app/BootScreen"));

await wantedHere();
registerHost(device, { metadata: { MAIN_DOMAIN: deployment.mainDomain }, build: {} });
await Promise.all([Config.init(), DeviceInfo.init(Constant.packageName)]);
await Session.setValues(start.account);
void VqWebSocket.instance;

stack.push("/", {});
stack.openLink(location.pathname);
tieBrowserBack(stack);
createRoot(document.getElementById("root") as HTMLElement).render(
  <StrictMode>
    <PhoneFrame pull={platform === "android"} />
  </StrictMode>,
);

// what is heavy comes when the first screen stands
if (document.readyState !== "complete") await new Promise((loaded) => addEventListener("load", loaded, { once: true }));
startBackground(device, { moved: moveAway });
LocalStorage.init().catch(reportError);
