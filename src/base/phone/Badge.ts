import { MethodChannel } from "../../device/channel";

const channel = new MethodChannel("local_notifications");
let localNotifyIndex = 0;

interface Notice {
  title?: string;
  body?: string;
  /** Replaces the last notification with the same id. */
  id?: number;
  /** Data that travels with the notification. */
  payload?: string;
}

/** Notifications, and the number on the app's icon. */
export const Badge = {
  async presentLocationNotification({ title = "", body = "", id = localNotifyIndex++, payload = "" }: Notice) {
    await channel.invokeMethod("show", { id, title, body, payload });
  },
  /** Sets the number on the app's icon; 0 removes it. Android phones count by themselves. */
  setBadge: (count: number) => channel.invokeMethod("setBadge", count),
};
