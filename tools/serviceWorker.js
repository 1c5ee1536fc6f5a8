// The build inserts `const build = { name, files, size }` above this line: the path of its entry script, all its files, and
// their size in bytes.

/** Finds a file that one build, or any, has kept. Ignores the `Vary` header, because these files are the same for all users. */
const kept = (file, cacheName) => caches.match(file, { ignoreVary: true, cacheName });

async function fetchWhole(file) {
  const answer = await fetch(file);
  const isOther = /html|json/.test(answer.headers.get("content-type"));
  if (!answer.ok || isOther) throw new Error(`${file} was not given, but an answer ${answer.status}`);
  return answer;
}

/** Returns the page only if it belongs to this build. The same URL may also return a refusal or a newer build. */
const ifOwn = async (page) => ((await page?.clone().text())?.includes(build.name) ? page : undefined);

const keptPage = async () => ifOwn(await kept("/", build.name));

/** The storage that must stay free for messages and settings when a build is kept, in bytes. */
const spare = 4 << 20;

/** Whether the phone has room for the whole build. Only a write tells it, as browsers hide how much space is free. */
async function fits() {
  try {
    const cache = await caches.open(build.name);
    await cache.put("/probe", new Response(new Uint8Array(build.size + spare)));
    return await cache.delete("/probe");
  } catch {
    return false;
  }
}

/** Keeps what the app needs to start: the page, and the files that it names. */
async function keepStart() {
  const cache = await caches.open(build.name);
  const answer = await fetch("/", { headers: { accept: "text/html" }, cache: "no-cache" });
  const page = await ifOwn(answer);
  if (!page) throw new Error(`/ gave no page of ${build.name}, but an answer ${answer.status}`);
  const text = await page.clone().text();
  const keep = async (file) => cache.put(file, (await kept(file)) ?? (await fetchWhole(file)));
  await Promise.all(build.files.filter((file) => text.includes(file)).map(keep));
  await cache.put("/", page);
}

let askedAt = 0;

const filesIn = async (cache) => (await cache.keys()).map(({ url }) => new URL(url).pathname);

/** Copies files that are also in an older build's cache. Returns those that are still missing. */
async function takeOver(cache) {
  const own = await filesIn(cache);
  const missing = new Set(build.files.filter((file) => !own.includes(file)));
  for (const name of await caches.keys()) {
    if (!name.startsWith("/assets/") || name === build.name) continue;
    const older = await caches.open(name);
    const common = (await filesIn(older)).filter((file) => missing.delete(file));
    await Promise.all(common.map(async (file) => cache.put(file, await kept(file, name))));
  }
  return missing;
}

/** The number of parallel downloads: enough for a distant service, and few enough not to delay the page's own requests. */
const together = 4;

/**
 * Keeps all other files, in small groups, while the pages send no
 * requests. After an interruption it continues at the next start.
 */
async function keepRest() {
  const cache = await caches.open(build.name);
  if (!(await keptPage())) {
    await forgetUnusedBuilds(); // an older build may have left too little space
    if (!(await fits())) return;
    await keepStart();
  }
  const missing = [...(await takeOver(cache))];
  while (missing.length) {
    while (performance.now() - askedAt < 300) await new Promise((done) => setTimeout(done, 100));
    if (registration.installing ?? registration.waiting) return; // a newer worker is waiting for this one to end
    await Promise.all(missing.splice(0, together).map(async (file) => cache.put(file, await fetchWhole(file))));
  }
}

/** Deletes the files of builds that no open page uses. Each open page holds a lock named after its build. */
async function forgetUnusedBuilds() {
  const { held } = await navigator.locks.query();
  const used = [build.name, ...held.map(({ name }) => name)];
  const unused = (await caches.keys()).filter((name) => name.startsWith("/assets/") && !used.includes(name));
  await Promise.all(unused.map((name) => caches.delete(name)));
}

async function activate() {
  await forgetUnusedBuilds();
  await clients.claim();
  for (const page of await clients.matchAll()) page.postMessage({ build: build.name });
}

/**
 * Returns the kept page at once when the app starts, also from a link to a room: the browser
 * looks for a newer worker by itself, which brings its own page. Other URLs may not belong to the
 * app, or may have parameters for the service. So they wait for the network, for up to 3 seconds.
 */
async function openPage(request) {
  const { pathname, search } = new URL(request.url);
  if (/^\/(room\/\d+)?(\?platform=ios)?$/.test(pathname + search)) return (await keptPage()) ?? fetch(request);
  const answer = fetch(request);
  const late = new Promise((done) => setTimeout(done, 3000)).then(keptPage);
  return (await Promise.race([answer.catch(keptPage), late])) ?? answer;
}

/**
 * Returns a file that any build has kept. Of the hundreds of painted pictures, each is kept after its first use, if the phone
 * has room for it.
 */
async function openFile(request) {
  const old = await kept(request);
  if (old) return old;
  const answer = await fetch(request);
  if (!answer.ok || !request.url.endsWith(".webp")) return answer;
  const copy = answer.clone();
  await caches
    .open(build.name)
    .then((cache) => cache.put(request, copy))
    .catch(() => {});
  return answer;
}

/**
 * Reports why the installation failed to the open pages, so that the
 * operator of the server learns of it. Leaves out lost connections.
 */
async function tellFault(error) {
  if (error instanceof TypeError) return;
  for (const page of await clients.matchAll({ includeUncontrolled: true })) page.postMessage({ fault: error.message });
}

/** Installs this build even if the phone is too full to keep its files: the server removes those of the older build one day. */
async function install() {
  try {
    if (await fits()) await keepStart();
  } catch (error) {
    await tellFault(error);
    throw error;
  }
  await skipWaiting(); // safe, because open pages still find the files of their own build
}

addEventListener("install", (event) => event.waitUntil(install()));
addEventListener("activate", (event) => event.waitUntil(activate()));

/** Keeps the files that the start does not need, once a page of this build reports that it has loaded. */
let rest = Promise.resolve();
addEventListener("message", (event) => {
  skipWaiting(); // again, since Chromium may forget the first call while the older worker is busy
  if (event.data.build !== build.name) return;
  rest = rest.then(keepRest).catch(() => {}); // offline: the next start tries again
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

/** Shows the device that a tapped notification came from. The tags of the first one have no suffix. */
async function openApp(tag) {
  const [, device = "1"] = tag.split(".");
  const pages = await clients.matchAll({ type: "window" });
  const page = pages.find(({ url }) => (new URL(url).searchParams.get("device") ?? "1") === device);
  await (page ? page.focus() : clients.openWindow(device === "1" ? "/" : `/?device=${device}`));
}
addEventListener("notificationclick", (event) => {
  event.notification.close();
  event.waitUntil(openApp(event.notification.tag));
});
