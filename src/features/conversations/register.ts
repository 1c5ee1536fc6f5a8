import { eventCenter } from "../../base/events";
import { section } from "../../kit/page/Section";
import { screen } from "../../toolkit/PageStack";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/HiList": object;
  }
}

section("message/message", () => import("./ConversationsPage"));
screen("/HiList", () => import("./HiList"));

// the list stands ready before its tab is opened
eventCenter.always("im.conn.changed", async (status) => {
  if (status === "connected") (await import("./Inbox")).inbox.catchUp();
});
