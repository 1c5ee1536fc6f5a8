import { when } from "mobx";
import { type EventMap, eventCenter } from "../../base/events";
import { Session } from "../../base/session/Session";
import { messageSync } from "../../link/im/messageSync";

const load = () => import("./alerts");

/** What comes together, as on a new phone, the newest last. */
let batch: EventMap["im.message.received"][] = [];
eventCenter.addPermanentListener("event.logout", () => void (batch = []));

/** The newest speaks for all: nobody reads that an order begins which is long over. */
async function tellNewest() {
  await when(() => messageSync.isUpToDate);
  const news = batch.reverse();
  batch = [];
  if (!news.length || !Session.isLogined) return;
  const { showMessageAlert } = await load();
  for (const one of news) if (await showMessageAlert(one)) return;
}

eventCenter.addPermanentListener("im.message.received", async (received) => {
  batch.push(received);
  if (!received.left) await tellNewest();
});
eventCenter.addPermanentListener("im.cmd", async ({ left }) => {
  if (!left) await tellNewest(); // a command may end what comes together
});
eventCenter.addPermanentListener("Websocket.Event.Message", async ({ name, data }) => {
  if (name === "follow.onMic" && data && Session.isLogined) (await load()).showOnAirAlert(data);
});
