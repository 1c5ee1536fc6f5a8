import { eventCenter } from "../../base/events";
import { toObject, toText } from "../../base/read";

const endings = new Map<string, unknown>();

eventCenter.addPermanentListener("im.cmd", ({ name, data }) => {
  if (name === "leavel") endings.set(toText(toObject(data).channelName), data);
});

/** The other side's message about the end of a call. Stored, because it may arrive before the call's page is loaded. */
export const callEndingOf = (channelName: string) => endings.get(channelName);
