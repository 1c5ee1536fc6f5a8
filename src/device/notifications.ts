import { registerNative } from "./channel";

interface Notice {
  id: number;
  title: string;
  body: string;
  payload: string;
}

/** `slotSuffix`: tells the service worker which device a notification belongs to. */
export function registerNotifications(slotSuffix: string) {
  /** Shows a notification. Phones allow it only from a service worker, and with the user's permission. */
  async function show({ id, title, body, payload }: Notice) {
    const options = { tag: `${id}${slotSuffix}`, body, data: payload, icon: "/icon-192.png" };
    const worker = await navigator.serviceWorker?.getRegistration();
    if (worker) await worker.showNotification(title, options);
    else new Notification(title, options);
  }

  registerNative("local_notifications", {
    methods: { show, setBadge: (count: number) => navigator.setAppBadge?.(count) },
  });
}
