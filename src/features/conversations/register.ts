/*
 * Registers the conversations section and the "/HiList" screen with functions that import their
 * code on demand, and lets the inbox catch up on each change to "connected".
 */
import { eventCenter } from "../../base/events";
import { registerSection } from "../../kit/page/LazySection";
import { registerScreen } from "../../toolkit/PageStack";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/HiList": object;
  }
}

registerSection("message/message", () => import("./ConversationsPage"));
registerScreen("/HiList", () => import("./HiList"));

// preloads the list before its tab is opened
eventCenter.addPermanentListener("im.conn.changed", async (status) => {
  if (status === "connected") (await import("./Inbox")).inbox.catchUp();
});
