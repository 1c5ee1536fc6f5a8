import { when } from "mobx";
import { type EventMap, eventCenter } from "../../base/events";
import { Session } from "../../base/session/Session";
import { messageSync } from "../../link/im/messageSync";

const load = () => import("./alerts");

/** Messages that arrive together, as on a new phone, the newest last. */
let batch: EventMap["im.message.received"][] = [];
eventCenter.addPermanentListener("event.logout", () => void (batch = []));

/** Shows one alert for the whole batch, because its older messages may be about orders that are long over. */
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
  if (!left) await tellNewest(); // the last message of a batch may be a command, which raises no alert itself
});
eventCenter.addPermanentListener("Websocket.Event.Message", async ({ name, data }) => {
  if (name === "follow.onMic" && data && Session.isLogined) (await load()).showOnAirAlert(data);
});
