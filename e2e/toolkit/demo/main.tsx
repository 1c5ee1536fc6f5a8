import { runInAction } from "mobx";
import { StrictMode } from "react";
import { createRoot } from "react-dom/client";
import "../../../src/base/look/theme.css";
import "../../../src/toolkit/pressable.css";
import { syncBrowserHistory } from "../../../src/toolkit/browserHistory";
import { registerScreen } from "../../../src/toolkit/PageStack";
import { PhoneFrame } from "../../../src/toolkit/PhoneFrame";
import { noteWork } from "../../../src/toolkit/pressable";
import { stack } from "../../../src/toolkit/stack";

declare module "../../../src/toolkit/PageStack" {
  interface Screens {
    "/demo/home": { args: object };
    "/demo/room": { args: { rid: number }; gives: string };
    "/demo/sure": { args: { text: string }; gives: boolean };
    "/demo/late": { args: object };
    "/demo/tabs": { args: object };
    "/demo/gifts": { args: object };
    "/demo/people": { args: object };
    "/demo/chat": { args: object };
  }
}
registerScreen("/demo/home", () => import("./HomeScreen"));
registerScreen("/demo/room", () => import("./RoomScreen"), { link: ({ rid }) => `/room/${rid}` });
registerScreen("/demo/sure", () => import("./SureDialog"), { kind: "dialog" });
registerScreen("/demo/late", () => import("./LateScreen"), { kind: "sheet" });
registerScreen("/demo/tabs", () => import("./TabsScreen"), { link: () => "/tabs" });
registerScreen("/demo/gifts", () => import("./GiftSheet"), { kind: "sheet" });
registerScreen("/demo/people", () => import("./PeopleScreen"), { link: () => "/people" });
registerScreen("/demo/chat", () => import("./ChatScreen"), { link: () => "/chat" });

stack.push("/demo/home", {});
const rid = Number(location.pathname.split("/room/")[1]);
if (rid) stack.push("/demo/room", { rid });
if (location.pathname === "/tabs") stack.push("/demo/tabs", {});
if (location.pathname === "/people") stack.push("/demo/people", {});
if (location.pathname === "/chat") stack.push("/demo/chat", {});
syncBrowserHistory(stack);
Object.assign(window, { stack, runInAction, noteWork });
createRoot(document.querySelector("#root") as HTMLElement).render(
  <StrictMode>
    <PhoneFrame pull />
  </StrictMode>,
);
