import { MethodChannel } from "../../device/channel";

const channel = new MethodChannel("local_notifications");
let localNotifyIndex = 0;

interface Notice {
  title?: string;
  body?: string;
  /** One with the same id takes the place of the last. */
  id?: number;
  /** Travels with it. */
  payload?: string;
}

/** What the phone shows of the app while its user looks elsewhere. */
export const Badge = {
  async presentLocationNotification({ title = "", body = "", id = localNotifyIndex++, payload = "" }: Notice) {
    await channel.invokeMethod("show", { id, title, body, payload });
  },
  /** The number on the app's icon; 0 takes it away. Android phones count by themselves. */
  setBadge: (count: number) => channel.invokeMethod("setBadge", count),
};
