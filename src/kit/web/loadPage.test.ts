/*
 * Checks that `loadPage` returns a bare `src`, though bridging was asked for, when the answer
 * comes from another host than the address given.
 */
import { expect, test, vi } from "vitest";
import { System } from "../../base/System";
import { loadPage } from "./loadPage";

test("a page that the service's own address has led to is no page of the service", async () => {
  const url = "http://thief.test/";
  vi.stubGlobal("fetch", async () => Object.defineProperty(new Response("NativeProxy"), "url", { value: url }));
  expect(await loadPage(`${System.webDomain}moved`, true, new AbortController().signal)).toEqual({ src: url });
});
