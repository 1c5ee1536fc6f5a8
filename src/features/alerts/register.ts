import { eventCenter } from "../../base/events";
import { Session } from "../../base/session/Session";

const load = () => import("./alerts");

eventCenter.always("im.message.received", async (received) => {
  if (Session.isLogined) await (await load()).hearMessage(received);
});
eventCenter.always("Websocket.Event.Message", async ({ name, data }) => {
  if (name === "follow.onMic" && data && Session.isLogined) (await load()).hearFollowed(data);
});
