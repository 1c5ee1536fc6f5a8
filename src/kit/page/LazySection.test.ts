/*
 * Checks how a section recovers when its script cannot be loaded: the first failure only shows as
 * failed, and the next try reloads the page.
 */
import { expect, test, vi } from "vitest";
import { LazySection, registerSection } from "./LazySection";

/**
 * Needed because `registerSection` takes only names that are keys of `SectionArgs`.
 */
declare module "./LazySection" {
  interface SectionArgs {
    "test/replaced": object;
  }
}

test("a section whose script was replaced by a newer build reloads the page when the user tries again", async () => {
  const reload = vi.fn();
  vi.stubGlobal("location", { reload });
  vi.stubGlobal("fetch", async () => new Response());
  registerSection("test/replaced", () =>
    Promise.reject(new TypeError("Failed to fetch dynamically imported module: /assets/Section.js")),
  );
  const { content } = new LazySection("test/replaced", new AbortController().signal, {});
  await vi.waitUntil(() => content?.answer.is === "failed");
  expect(reload).not.toHaveBeenCalled();
  // The first failure has set `isAgain`, so this try goes through `importOrReload`.
  void content?.reload();
  await vi.waitUntil(() => reload.mock.calls.length);
});
