/*
 * Checks which addresses `findPage` treats as pages of the service, and what it sends along when
 * it asks for them. Each test replaces `navigator` or `fetch` with a stub, as `findPage` looks at
 * `navigator.onLine` before it decides anything else about a fresh address. A result with nothing
 * but `src` means a plain page, while `bridged` or `headers` mark one of the service. The session
 * is shared, so a token set by one test is still there in the next.
 */
import { expect, test, vi } from "vitest";
import { Config } from "../../base/phone/Config";
import { System } from "../../base/phone/System";
import { Session } from "../../base/session/Session";
import { findPage } from "./findPage";

await Config.init();
const find = (url: string) => findPage(url, true, new AbortController().signal);

// Each row holds the end of the test's name, the address that the answer comes from, and its
// content type.
test.each([
  ["that the service's own address has led to", "http://thief.test/", "text/html"],
  ["that is none", `${System.domain}video/7.mov`, "video/mp4"],
  ["that somebody uploaded", `${System.domain}storage/upload/7`, "text/html"],
  ["that hides where it lies", `${System.domain}/%73torage/upload/7`, "text/html"],
])("a page %s is no page of the service", async (_, url, type) => {
  // Makes a new response for each call, as a body can be read only once.
  const answer = () => new Response("<script>NativeProxy</script>", { headers: { "content-type": type } });
  vi.stubGlobal("navigator", { onLine: true });
  // A response built by hand has an empty, read-only `url`, so the final address is defined on the
  // object itself.
  vi.stubGlobal("fetch", async () => Object.defineProperty(answer(), "url", { value: url }));
  expect(await find(`${System.domain}moved`)).toEqual({ src: url });
  expect(await find(url)).toEqual({ src: url });
});

test("a page is not begun without a line, where its frame would stay white", async () => {
  vi.stubGlobal("navigator", { onLine: false });
  // The address belongs to no host of the service, and still fails, as the check for a connection
  // comes before the one for the host.
  await expect(find("https://map.test/")).rejects.toThrow("当前网络不可用");
});

test("an old link to a page of the service leads there over https, where the app itself lies", async () => {
  vi.stubGlobal("navigator", { onLine: true });
  const link = `${System.webDomain}help/bridge`;
  System.userHttps = true;
  expect(await find(link)).toMatchObject({ url: link.replace("http:", "https:"), bridged: true });
  System.userHttps = false;
});

test("a page of the service reads who opens it", async () => {
  vi.stubGlobal("navigator", { onLine: true });
  const told = async () => (await find(`${System.webDomain}help/bridge`)) as { headers: Record<string, string> };
  expect((await told()).headers["User-Token"]).toBe("");
  await Session.setValues({ uid: 7, token: "a+b/c=" });
  // The header holds the token percent-encoded: `+` becomes `%2B`, `/` becomes `%2F` and `=`
  // becomes `%3D`.
  expect((await told()).headers["User-Token"]).toBe("a%2Bb%2Fc%3D");
});

test("a page at another host of the service is found where its address leads, and told there who asks", async () => {
  const [url, place] = [`${System.upDomain}fair`, `${System.upDomain}fair/`];
  const told: (string | null)[] = [];
  // Only a request that follows redirects learns from `url` where the page lies. `told` notes the
  // token of the requests made to `place` itself.
  vi.stubGlobal("fetch", async (asked: string, { headers = {}, mode, redirect }: RequestInit = {}) => {
    if (mode === "same-origin") throw new TypeError("Not the app's host");
    if (asked === url && redirect === "manual") return Response.error();
    if (asked === place) told.push(new Headers(headers).get("user-token"));
    return Object.defineProperty(new Response("<p>", { headers: { "content-type": "text/html" } }), "url", { value: place });
  });
  await Session.setValues({ uid: 7, token: "mine" });
  // The part after `#` is cut off before fetching, and has to be back on the address that was
  // found.
  expect(await find(`${url}#top`)).toMatchObject({ url: `${place}#top`, html: "<p>" });
  expect(told).toEqual(["mine"]);
});
