import { eventCenter } from "../../base/events";
import { toObject, toText } from "../../base/read";

const endings = new Map<string, unknown>();

eventCenter.addPermanentListener("im.cmd", ({ name, data }) => {
  if (name === "leavel") endings.set(toText(toObject(data).channelName), data);
});

/** What the other side said when it ended a call: that can be sooner than the code of the call's page is here. */
export const endingOf = (channelName: string) => endings.get(channelName);
