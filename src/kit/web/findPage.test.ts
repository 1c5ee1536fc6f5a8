import { expect, test, vi } from "vitest";
import { System } from "../../base/phone/System";
import { Session } from "../../base/session/Session";
import { loadPage } from "./loadPage";

test.each([
  ["that the service's own address has led to", "http://thief.test/", "text/html"],
  ["that somebody uploaded as a video", `${System.domain}storage/video/7.mov`, "video/mp4"],
])("a page %s is no page of the service", async (_, url, type) => {
  const answer = new Response("<script>NativeProxy</script>", { headers: { "content-type": type } });
  vi.stubGlobal("fetch", async () => Object.defineProperty(answer, "url", { value: url }));
  expect(await loadPage(`${System.webDomain}moved`, true, new AbortController().signal)).toEqual({ src: url });
});

test("a page elsewhere is not begun without a line, where its frame would stay white", async () => {
  vi.stubGlobal("navigator", { onLine: false });
  await expect(loadPage("https://map.test/", true, new AbortController().signal)).rejects.toThrow("当前网络不可用");
});

test("a page of the service reads who opens it", async () => {
  const told: unknown[] = [];
  vi.stubGlobal("navigator", { onLine: true });
  vi.stubGlobal("fetch", async (_: string, { headers }: RequestInit) => {
    told.push(new Headers(headers).get("user-token"));
    return new Response("", { headers: { "content-type": "text/plain" } });
  });
  const open = () => loadPage(`${System.webDomain}help/bridge`, true, new AbortController().signal);
  await open();
  await Session.setValues({ uid: 7, token: "a+b/c=" });
  await open();
  expect(told).toEqual(["", "a%2Bb%2Fc%3D"]);
});
