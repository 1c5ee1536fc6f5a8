// Serves stored games, also without a connection. All other files come from the network.
const host = ["host.html", "host.js"];

addEventListener("install", (event) => {
  event.waitUntil(caches.open("host").then((cache) => cache.addAll(host.map((file) => new Request(file, { cache: "reload" })))));
  skipWaiting();
});
addEventListener("activate", (event) => event.waitUntil(clients.claim()));

addEventListener("fetch", (event) => {
  const { origin, pathname } = new URL(event.request.url);
  if (event.request.method !== "GET" || origin !== location.origin) return;
  // Encodes each path in the same way, because pages may do it differently.
  const place = pathname.split("/").map((part) => encodeURIComponent(decodeURIComponent(part)));
  event.respondWith(caches.match(place.join("/")).then((kept) => kept ?? fetch(event.request)));
  // Updates the stored host page, for the next start.
  if (host.some((file) => pathname === `/game/${file}`))
    event.waitUntil(
      caches
        .open("host")
        .then((cache) => cache.add(new Request(pathname, { cache: "no-cache" })))
        .catch(() => {}),
    );
});
