import { registerNative } from "./channel";

interface Notice {
  id: number;
  title: string;
  body: string;
  payload: string;
}

/** Phones show only what a service worker tells them, and only with the user's leave. */
async function show({ id, title, body, payload }: Notice) {
  const options = { tag: `${id}`, body, data: payload, icon: "/icon-192.png" };
  const worker = await navigator.serviceWorker?.getRegistration();
  if (worker) await worker.showNotification(title, options);
  else new Notification(title, options);
}

export function registerNotifications() {
  registerNative("local_notifications", {
    methods: { show, setBadge: (count: number) => navigator.setAppBadge?.(count) },
  });
}
