// Gives games their files, without a line too. What it does not have comes from the network.
const host = ["host.html", "host.js"];

addEventListener("install", (event) => {
  event.waitUntil(caches.open("host").then((cache) => cache.addAll(host.map((file) => new Request(file, { cache: "reload" })))));
  skipWaiting();
});
addEventListener("activate", (event) => event.waitUntil(clients.claim()));

addEventListener("fetch", (event) => {
  const { origin, pathname } = new URL(event.request.url);
  if (event.request.method !== "GET" || origin !== location.origin) return;
  const place = pathname.split("/").map((part) => encodeURIComponent(decodeURIComponent(part))); // however the page writes it
  event.respondWith(caches.match(place.join("/")).then((kept) => kept ?? fetch(event.request)));
  // the next start has what is new
  if (host.some((file) => pathname === `/game/${file}`))
    event.waitUntil(
      caches
        .open("host")
        .then((cache) => cache.add(new Request(pathname, { cache: "no-cache" })))
        .catch(() => {}),
    );
});
