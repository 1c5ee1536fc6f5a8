import { R } from "/src/base/R.ts";

// Replaces Vite's own preload helper in the client's build, see `tools/needs.ts`.

/** The JSON file beside the entry script, which lists the files that each screen needs. */
const address = () => document.querySelector("script[type=module]").src.replace(/js$/, "json");
let lists;
const read = async () => {
  const answer = await fetch(address());
  if (!answer.ok) throw new Error(`${answer.url}: ${answer.status}`);
  return answer.json();
};
const readOnce = () => {
  lists ??= read().catch((error) => {
    lists = undefined; // the next screen tries again
    throw error;
  });
  return lists;
};

/** The loading styles by URL. Undefined for scripts, and for links of the page itself. */
const links = new Map([...document.querySelectorAll("link")].map(({ href }) => [href, undefined]));

/** Adds a link for a file. Waits only for styles, which a screen needs before it is drawn; scripts are just preloaded. */
function bring(file) {
  const { href } = new URL(`/${file}`, location.href);
  if (links.has(href)) return links.get(href);
  const isStyle = file.endsWith(".css");
  const link = Object.assign(document.createElement("link"), {
    rel: isStyle ? "stylesheet" : "modulepreload",
    crossOrigin: "",
    href,
  });
  const there = new Promise((done, fail) => {
    link.onload = done;
    link.onerror = () => {
      link.remove();
      links.delete(href);
      fail(new Error(`${file} did not come`));
    };
  });
  links.set(href, isStyle ? there : undefined);
  if (!isStyle) there.catch(() => {});
  document.head.append(link);
  return links.get(href);
}

async function bringAll(name) {
  const { files, needed } = await readOnce();
  await Promise.all((needed[name] ?? []).map((at) => bring(files[at])));
}

export async function __vitePreload(load, name) {
  try {
    if (name) await bringAll(name);
    return await load();
  } catch (cause) {
    throw new Error(R.string("network_unavailable"), { cause }); // callers show this message to the user
  }
}
