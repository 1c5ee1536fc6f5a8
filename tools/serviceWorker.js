// The build puts `const build = { name, files }` above this: its entry script's address and all of its files.

/** A server may vary its answers by who asks. These files are the same for everybody. */
const kept = (file, cache = caches) => cache.match(file, { ignoreVary: true });

async function fetchWhole(file) {
  const answer = await fetch(file);
  const isOther = !file.endsWith(".json") && /html|json/.test(answer.headers.get("content-type"));
  if (!answer.ok || isOther) throw new Error(`${file} was not given, but an answer ${answer.status}`);
  return answer;
}

/** The app's page, if it is this build's: a refusal may answer at its address, too, or a newer build. */
const ifOwn = async (page) => ((await page?.clone().text())?.includes(build.name) ? page : undefined);

/** What the app starts with: the page and the files that it names. */
async function keepStart() {
  const cache = await caches.open(build.name);
  const answer = await fetch("/", { headers: { accept: "text/html" }, cache: "no-cache" });
  const page = await ifOwn(answer);
  if (!page) throw new Error(`/ gave no page of ${build.name}, but an answer ${answer.status}`);
  const text = await page.clone().text();
  const keep = async (file) => cache.put(file, (await kept(file)) ?? (await fetchWhole(file)));
  await Promise.all(build.files.filter((file) => text.includes(file)).map(keep));
  await cache.put("/", page);
  await skipWaiting(); // open pages lose nothing: each finds its own build's files
}

let askedAt = 0;

const filesIn = async (cache) => (await cache.keys()).map(({ url }) => new URL(url).pathname);

/** Gives the files that no older build has either. */
async function takeOver(cache) {
  const own = await filesIn(cache);
  const missing = new Set(build.files.filter((file) => !own.includes(file)));
  for (const name of await caches.keys()) {
    if (!name.startsWith("/assets/") || name === build.name) continue;
    const older = await caches.open(name);
    const common = (await filesIn(older)).filter((file) => missing.delete(file));
    await Promise.all(common.map(async (file) => cache.put(file, await kept(file, older))));
  }
  return missing;
}

/** So many at once that a distant service does not take minutes, and so few that a page's own requests find a way. */
const together = 4;

/** Every other file, few by few, while the pages ask for nothing. A worker that is stopped goes on at the next start. */
async function keepRest() {
  const cache = await caches.open(build.name);
  const missing = [...(await takeOver(cache))];
  while (missing.length) {
    while (performance.now() - askedAt < 300) await new Promise((done) => setTimeout(done, 100));
    if (registration.installing ?? registration.waiting) return; // a newer worker waits for this one's end
    await Promise.all(missing.splice(0, together).map(async (file) => cache.put(file, await fetchWhole(file))));
  }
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

/** The kept page at once. If something else was kept, the next one that comes takes its place. */
async function startPage(request) {
  const cache = await caches.open(build.name);
  const old = await ifOwn(await kept("/", cache));
  if (old) return old;
  const page = await fetch(request);
  if (await ifOwn(page)) await cache.put("/", page.clone());
  return page;
}

/**
 * A start, also in a room that somebody has shared, gets the kept page at once: the browser looks for a newer worker by
 * itself, and that one brings its page. Behind other addresses may stand what is no part of the app, and the service
 * reads what an address asks for, so they wait for the line, but not long.
 */
async function openPage(request) {
  const { pathname, search } = new URL(request.url);
  if (/^\/(room\/\d+)?(\?platform=ios)?$/.test(pathname + search)) return startPage(request);
  const old = async () => ifOwn(await kept("/", await caches.open(build.name)));
  const late = new Promise((done) => setTimeout(done, 3000)).then(old);
  return (await Promise.race([fetch(request).catch(old), late])) ?? Response.error();
}

/** Out of any build. Painted pictures are hundreds, so each is kept once it was seen. */
async function openFile(request) {
  const old = await kept(request);
  if (old) return old;
  const answer = await fetch(request);
  if (answer.ok && request.url.endsWith(".webp")) await (await caches.open(build.name)).put(request, answer.clone());
  return answer;
}

/** What keeps us out lies with whoever serves the app, who learns of it by the pages. A cut line does not. */
async function tellFault(error) {
  if (error instanceof TypeError) return;
  for (const page of await clients.matchAll({ includeUncontrolled: true })) page.postMessage({ fault: error.message });
}

async function install() {
  try {
    await keepStart();
  } catch (error) {
    await tellFault(error);
    throw error;
  }
}

addEventListener("install", (event) => event.waitUntil(install()));
addEventListener("activate", (event) => event.waitUntil(forgetUnusedBuilds()));

/** A page tells which build it runs, once it has what it needs itself. */
let rest;
addEventListener("message", (event) => {
  skipWaiting(); // Chromium may have forgotten that, if the older worker was at work
  if (event.data.build !== build.name) return;
  rest ??= keepRest()
    .catch(() => {}) // without a line the next start will do
    .finally(() => (rest = undefined));
  event.waitUntil(rest);
});

addEventListener("fetch", (event) => {
  const { request } = event;
  const { origin, pathname } = new URL(request.url);
  askedAt = performance.now();
  if (origin !== location.origin || request.method !== "GET" || request.headers.has("range")) return;
  if (request.destination === "document") event.respondWith(openPage(request));
  else if (/^\/(assets|pictures)\//.test(pathname)) event.respondWith(openFile(request));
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
