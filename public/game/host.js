// Stores the files of small games for the app, and then gives way to the game that starts. Runs in a frame of the app,
// on a host of its own, where games cannot reach the app's data.
const ownDomains = ["quorin.localhost"]; // a build puts its deployment's domains here

const names = ownDomains.map((domain) => domain.replaceAll(".", "\\.")).join("|");
const isApp = new RegExp(`^${location.protocol}//api\\.([\\w-]+\\.)*(${names})(:\\d+)?$`);
const named = location.hash.slice(1); // the app's origin, which differs from this host's domain after the service has moved
const app = isApp.test(named) ? named : location.origin.replace("//game.", "//api.");

const types = {
  html: "text/html; charset=utf-8",
  js: "text/javascript; charset=utf-8",
  css: "text/css; charset=utf-8",
  json: "application/json",
  svg: "image/svg+xml",
  png: "image/png",
  jpg: "image/jpeg",
  webp: "image/webp",
  gif: "image/gif",
  mp3: "audio/mpeg",
  ogg: "audio/ogg",
  wasm: "application/wasm",
};

const acts = {
  read: async ({ path }) => (await (await caches.open("games")).match(path))?.text(),
  async write({ path, body }) {
    const type = types[path.split(".").at(-1)] ?? "application/octet-stream";
    await (await caches.open("games")).put(path, new Response(body, { headers: { "content-type": type } }));
  },
  open: ({ path }) => location.replace(path),
};

async function begin() {
  await navigator.serviceWorker.register("worker.js");
  await navigator.serviceWorker.ready;
  const { port1: port, port2 } = new MessageChannel();
  port.onmessage = async ({ data: { id, act, ...rest } }) => {
    try {
      port.postMessage({ id, value: await acts[act](rest) });
    } catch (error) {
      port.postMessage({ id, error: `${error}` });
    }
  };
  parent.postMessage("host", app, [port2]);
}

// Some browsers have no service workers in a private window.
if (parent !== window) begin().catch(() => parent.postMessage("failed", app));
