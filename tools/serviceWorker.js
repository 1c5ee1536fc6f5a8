// The build puts `const build = { name, files }` above this: its entry script's address and all of its files.

/** Files that an older build had too are not fetched again. */
async function keepBuild() {
  const cache = await caches.open(build.name);
  const fetchWhole = async (file) => {
    const answer = await fetch(file);
    if (!answer.ok) throw new Error(`${file}: ${answer.status}`);
    return answer;
  };
  await Promise.all(build.files.map(async (file) => cache.put(file, (await caches.match(file)) ?? (await fetchWhole(file)))));
  await cache.put("/", await fetchWhole("/"));
  await skipWaiting(); // open pages lose nothing: each finds its own build's files
}

/** Each open page holds a lock that is named after its build. */
async function forgetUnusedBuilds() {
  const { held } = await navigator.locks.query();
  const used = [build.name, ...held.map(({ name }) => name)];
  const unused = (await caches.keys()).filter((name) => name.startsWith("/assets/") && !used.includes(name));
  await Promise.all(unused.map((name) => caches.delete(name)));
  await clients.claim();
  for (const page of await clients.matchAll()) page.postMessage({ build: build.name });
}

/** The newest page there is; without a line, or on one that hardly answers, the kept one. */
async function openPage(request) {
  const kept = async () => (await caches.open(build.name)).match("/");
  const late = new Promise((done) => setTimeout(done, 3000)).then(kept);
  return (await Promise.race([fetch(request).catch(kept), late])) ?? Response.error();
}

addEventListener("install", (event) => event.waitUntil(keepBuild()));
addEventListener("activate", (event) => event.waitUntil(forgetUnusedBuilds()));
addEventListener("fetch", (event) => {
  const { request } = event;
  const { origin, pathname } = new URL(request.url);
  if (origin !== location.origin || request.method !== "GET" || request.headers.has("range")) return;
  if (request.destination === "document") event.respondWith(openPage(request));
  else if (/^\/(assets|pictures)\//.test(pathname))
    event.respondWith(caches.match(request).then((kept) => kept ?? fetch(request)));
});

/** A tap on a notification brings the app back. */
async function openApp() {
  const [page] = await clients.matchAll({ type: "window" });
  await (page ? page.focus() : clients.openWindow("/"));
}
addEventListener("notificationclick", (event) => {
  event.notification.close();
  event.waitUntil(openApp());
});
