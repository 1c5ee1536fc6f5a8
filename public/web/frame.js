// A page of the service begins here, in a frame or a window of the app: at the pages' own host it has an address, storage,
// cookies and a history. Whoever commands this script can read all that, so it obeys nobody but the app.
const ownDomains = ["quorin.localhost"]; // a build puts its deployment's here

const names = ownDomains.map((domain) => domain.replaceAll(".", "\\.")).join("|");
const isApp = new RegExp(`^${location.protocol}//api\\.([\\w-]+\\.)*(${names})(:\\d+)?$`);
const app = opener ?? parent;

/** What the service answers, or where else the address leads: that is for the app to show. */
async function load({ url, headers }) {
  let answer = await fetch(url, { headers, redirect: "manual" });
  if (answer.type === "opaqueredirect") {
    const { "User-Token": _, ...others } = headers; // nobody knows where it leads
    answer = await fetch(url, { headers: others }).catch(() => undefined);
  }
  const address = answer?.url || url;
  if (!answer || new URL(address).origin !== location.origin) return { elsewhere: address };
  if (answer.status !== 200) return { failed: answer.status === 403 ? "Forbidden" : "HttpStatus" };
  const type = answer.headers.get("content-type") ?? "";
  if (!/^text\/html\b/.test(type)) return { elsewhere: address };
  const words = new TextDecoder(/charset="?([\w-]+)/i.exec(type)?.[1]);
  return { html: words.decode(await answer.arrayBuffer()), url: address + new URL(url).hash };
}

/** In the browser's history the app counts on its own steps alone, so those of a page are kept here. */
function keepSteps(tell) {
  const replace = history.replaceState.bind(history);
  const shown = () => ({ state: history.state, url: location.href });
  const steps = [];
  let at = 0;
  const note = (step) => {
    steps[at++] = step;
    steps.length = at;
  };
  history.pushState = (state, title, url) => {
    const before = shown();
    replace(state, title, url);
    note(before);
  };
  const walk = (by) => {
    const [from, to] = [shown(), steps[at + by]];
    if (!to) return at + by < 0 && tell("back");
    steps[at] = from;
    at += by;
    replace(to.state, "", to.url);
    dispatchEvent(new PopStateEvent("popstate", { state: to.state }));
    const isOtherPart = new URL(from.url).hash !== new URL(to.url).hash;
    if (isOtherPart) dispatchEvent(new HashChangeEvent("hashchange", { oldURL: from.url, newURL: to.url }));
  };
  history.go = (by) => (by ? void setTimeout(walk, 0, by) : location.reload());
  history.back = () => history.go(-1);
  history.forward = () => history.go(1);
  addEventListener("hashchange", ({ isTrusted, oldURL }) => {
    if (!isTrusted) return;
    note({ state: null, url: oldURL });
    tell("step"); // this one the browser has made itself
  });
}

/** The app goes where `schemes` lead, the browser everywhere else. Forms that send something are the browser's, too, unless `forms`. */
function keepWays(tell, { schemes, forms }) {
  const hand = (event, url) => {
    if (!schemes.includes(new URL(url).protocol)) return;
    event.preventDefault();
    tell("link", url);
  };
  addEventListener("click", (event) => {
    const link = event.target.closest?.("a[href]");
    if (!link || event.defaultPrevented) return;
    const [page, part] = link.href.split("#");
    if (part === undefined || page !== document.baseURI.split("#")[0]) return hand(event, link.href);
    event.preventDefault(); // with a base elsewhere it would lead there
    location.href = `${location.href.split("#")[0]}#${part}`;
  });
  window.navigation?.addEventListener("navigate", (event) => {
    const { destination, cancelable, formData } = event;
    if (cancelable && !destination.sameDocument && (forms || !formData)) hand(event, destination.url);
  });
}

function tie(port, wish) {
  const tell = (is, text = "") => port.postMessage({ is, text: `${text}` });
  keepSteps(tell);
  keepWays(tell, wish);
  addEventListener("DOMContentLoaded", () => location.hash && location.replace(location.href)); // shows that part
  // `load` does not come where the page wanted to go on before it was whole
  document.addEventListener("readystatechange", () => document.readyState === "complete" && tell("loaded", document.title));
  addEventListener("pagehide", () => tell("left"));
  if (!wish.bridged) return;
  window.NativeProxy = { postMessage: (text) => tell("proxy", text) };
  port.onmessage = ({ data: { callback, value } }) => {
    const names = callback.split(".");
    const method = names.pop();
    const owner = names.reduce((object, name) => object?.[name], window);
    owner?.[method]?.(value);
  };
}

function write({ html, url }, port, wish) {
  const { origin, pathname, search, hash } = new URL(url);
  history.replaceState(null, "", location.origin + pathname + search + hash);
  document.open(); // takes all listeners away, so ours come after it
  if (port) tie(port, wish);
  document.write("<!doctype html><head>");
  if (origin !== location.origin && !/<base\s/i.test(html))
    document.head.append(Object.assign(document.createElement("base"), { href: url }));
  document.write(html);
  document.close();
}

addEventListener("message", async ({ source, origin, data: wish, ports: [port] }) => {
  if (source !== app || !isApp.test(origin)) return;
  const page = wish.html === undefined ? await load(wish).catch(() => ({ failed: "Conn" })) : wish;
  if (page.html !== undefined) {
    port?.postMessage({ is: "begun" });
    return write(page, port, wish);
  }
  const [[is, text]] = Object.entries(page);
  port.postMessage({ is, text });
});
app.postMessage("frame", "*");
