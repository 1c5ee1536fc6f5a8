/*
 * Checks how `resolvePageSource` sorts addresses into plain pages and pages of the service. Stubs
 * of `navigator` and `fetch` stand in for the phone and the network, and `System` and `Session`
 * are set directly. The outcome shows in the shape of the result: `src` alone for a page that is
 * merely displayed, or `url` with `bridged` and either headers or fetched HTML. The last two tests
 * follow the token, first into the headers of a result, then into a real request.
 */
import { expect, test, vi } from "vitest";
import { Config } from "../../base/phone/Config";
import { System } from "../../base/phone/System";
import { Session } from "../../base/session/Session";
import { resolvePageSource } from "./resolvePageSource";

await Config.init();
/**
 * Asks for bridging each time, so a result without it is the decision of `resolvePageSource`. The
 * signal is never aborted.
 */
const find = (url: string) => resolvePageSource(url, true, new AbortController().signal);

test.each([
  ["that the service redirects to", "http://thief.test/", "text/html"],
  ["that is no HTML", `${System.domain}video/7.mov`, "video/mp4"],
  ["that a user uploaded", `${System.domain}storage/upload/7`, "text/html"],
  ["that hides its upload path", `${System.domain}/%73torage/upload/7`, "text/html"],
])("a page %s is not opened as one of the service", async (_, url, type) => {
  const answer = () => new Response("<script>NativeProxy</script>", { headers: { "content-type": type } });
  vi.stubGlobal("navigator", { onLine: true });
  vi.stubGlobal("fetch", async () => Object.defineProperty(answer(), "url", { value: url }));
  // The same page is reached in two ways, first through a redirect from the service's host and
  // then directly, and has to come out alike.
  expect(await find(`${System.domain}moved`)).toEqual({ src: url });
  expect(await find(url)).toEqual({ src: url });
});

test("a page is not opened while the phone is offline", async () => {
  vi.stubGlobal("navigator", { onLine: false });
  await expect(find("https://map.test/")).rejects.toThrow("当前网络不可用");
});

test("an http link to a page of the service is opened over https if the app itself is", async () => {
  vi.stubGlobal("navigator", { onLine: true });
  const link = `${System.webDomain}help/bridge`;
  // `System` is shared by the tests of this module, so the flag is set back at the end.
  System.userHttps = true;
  expect(await find(link)).toMatchObject({ url: link.replace("http:", "https:"), bridged: true });
  System.userHttps = false;
});

test("a page of the service gets the user's token", async () => {
  vi.stubGlobal("navigator", { onLine: true });
  const told = async () => (await find(`${System.webDomain}help/bridge`)) as { headers: Record<string, string> };
  // Nobody is logged in yet, and the header is there all the same, but empty.
  expect((await told()).headers["User-Token"]).toBe("");
  await Session.setValues({ uid: 7, token: "a+b/c=" });
  expect((await told()).headers["User-Token"]).toBe("a%2Bb%2Fc%3D");
});

test("a page at another host of the service is fetched after its redirect, with the user's token", async () => {
  const [url, place] = [`${System.upDomain}fair`, `${System.upDomain}fair/`];
  const told: (string | null)[] = [];
  // Refuses same-origin requests and answers a manual redirect with an error, so that the page's
  // new address has to be looked up first and then asked for anew.
  vi.stubGlobal("fetch", async (asked: string, { headers = {}, mode, redirect }: RequestInit = {}) => {
    if (mode === "same-origin") throw new TypeError("Not the app's host");
    if (asked === url && redirect === "manual") return Response.error();
    if (asked === place) told.push(new Headers(headers).get("user-token"));
    return Object.defineProperty(new Response("<p>", { headers: { "content-type": "text/html" } }), "url", { value: place });
  });
  await Session.setValues({ uid: 7, token: "mine" });
  expect(await find(`${url}#top`)).toMatchObject({ url: `${place}#top`, html: "<p>" });
  // Exactly one request may reach `place`, and it has to carry the token; the lookup of the
  // redirect goes to `url` and isn't noted.
  expect(told).toEqual(["mine"]);
});
