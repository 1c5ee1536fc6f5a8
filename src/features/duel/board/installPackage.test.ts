/*
 * Checks that a game's zip is fetched, unpacked and kept, and that settings survive being written
 * into a start page. The install tests build a real archive in memory, serve it through a stubbed
 * `fetch` and let `installPackage` write into a Map in place of the phone's storage. The Map
 * outlives a single call, so a test can install twice and tell from the number of downloads
 * whether the kept copy was used.
 */
import { strToU8, zipSync } from "fflate";
import { expect, test, vi } from "vitest";
import { buildGamePageHtml } from "./buildGamePageHtml";
import { installPackage } from "./installPackage";

/** A phone that keeps the files it is given, and a game's package for it to download. */
function phone(files: Record<string, string>) {
  const zip = zipSync(Object.fromEntries(Object.entries(files).map(([name, text]) => [name, strToU8(text)])));
  // Builds a new Response for each call, because a body can be read only once and one test
  // downloads twice.
  const download = vi.fn(async () => new Response(zip as never));
  vi.stubGlobal("fetch", download);
  const kept = new Map<string, string>();
  const host = {
    read: async (path: string) => kept.get(path),
    write: async (path: string, body: Uint8Array) => kept.set(path, new TextDecoder().decode(body)),
  };
  const install = (names = { zip: "five-1", pathName: "five" }) =>
    installPackage(host, names, () => {}, new AbortController().signal);
  return { kept, host, install, download };
}

test("a package is downloaded once, and only its own folder is written to", async () => {
  // Two of the six entries survive: `./five/boot.html` loses its dot, `/root.js` fails on its
  // empty first part, and the others on a `..`, also behind a backslash.
  const { kept, install, download } = phone({
    "./five/boot.html": "start",
    "five/a/b.js": "1",
    "../other/boot.html": "x",
    "/root.js": "x",
    "five/../../x.js": "x",
    "..\\x.js": "x",
  });
  expect([await install(), await install()]).toEqual(["start", "start"]);
  expect(download).toHaveBeenCalledOnce();
  expect([...kept.keys()].sort()).toEqual(["/game/five-1/five/a/b.js", "/game/five-1/five/boot.html"]);
});

test("a package whose unpacking failed is downloaded again", async () => {
  // The start page is written last, so the single rejection hits `z.js`. No start page is kept
  // then, and the second install has to download.
  const { host, install, download } = phone({ "five/boot.html": "start", "five/z.js": "1" });
  const write = vi.spyOn(host, "write").mockRejectedValueOnce(new Error("No room"));
  await expect(install()).rejects.toThrow("游戏资源解压失败， 请重试");
  write.mockRestore();
  expect(await install()).toBe("start");
  expect(download).toHaveBeenCalledTimes(2);
});

test("a start page may lie in a nested folder", async () => {
  const { kept, install } = phone({ "h5/five/boot.html": "start" });
  expect(await install({ zip: "five-1", pathName: "h5/five" })).toBe("start");
  expect([...kept.keys()]).toEqual(["/game/five-1/h5/five/boot.html"]);
});

test.each([
  ["../five", "five"],
  ["five", ".."],
  ["five", "a/../../b"],
  ["", "five"],
])("a package whose name leads out of its folder is not downloaded: %s %s", async (zip, pathName) => {
  const { install, download } = phone({});
  await expect(install({ zip, pathName })).rejects.toThrow("游戏启动文件读取失败");
  expect(download).not.toHaveBeenCalled();
});

test("a game reads its settings unchanged, even with script tags in them", () => {
  const params = { name: "</script><script>x()</script> $& \u2028", "a-b": { deep: [1, "'\""] }, none: undefined };
  const page = buildGamePageHtml("<!DOCTYPE html><script>/*__inlineJs*/</script><p>$&", params, "http://app");
  // One closing tag ends the bridge and one the page's own script. Those in `name` do not count,
  // because their `<` is written as an escape.
  expect(page.match(/<\/script>/g)).toHaveLength(2);
  expect(page).toMatch(/^<!DOCTYPE html><script>.*<p>\$&$/s);
  const [, config = ""] = /<script>(window\.__config.*?)<\/script>/s.exec(page) ?? [];
  const window: { __config?: unknown } = {};
  new Function("window", config)(window);
  // JSON has no `undefined`, so `literal` writes such a setting as `null`.
  expect(window.__config).toEqual({ ...params, none: null });
});
