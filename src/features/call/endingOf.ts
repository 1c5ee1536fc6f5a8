import { eventCenter } from "../../base/events";
import { toObject, toText } from "../../base/read";

const endings = new Map<string, unknown>();

eventCenter.addPermanentListener("im.cmd", ({ name, data }) => {
  if (name === "leavel") endings.set(toText(toObject(data).channelName), data);
});

/** The other side's message about the end of a call. It may arrive before the code of the call's page. */
export const endingOf = (channelName: string) => endings.get(channelName);
