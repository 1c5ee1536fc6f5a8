/*
 * Drives a slideshow with fake timers, an observable list of photos and an observable set of
 * loaded addresses that replaces the image cache's answers.
 */
import { observable, runInAction } from "mobx";
import { expect, test, vi } from "vitest";
import { CachedImageManager } from "../../../kit/pictures/CachedImageManager";
import { PhotoSlideshow } from "./PhotoSlideshow";

test("photos change by themselves once the next one is loaded, also after all were replaced, until the user touches them", async () => {
  vi.useFakeTimers();
  const here = observable.set([""]);
  const state = (url: string) => ({ state: here.has(url) ? "complete" : "loading" }) as never;
  vi.spyOn(CachedImageManager.instance, "find").mockImplementation(state);
  const photos = observable.array(["a", "b"]);
  const show = new PhotoSlideshow(
    () => photos,
    () => true,
    new AbortController().signal,
  );
  // Applies one change, lets one pause of 3000 ms pass and returns the index, so each expectation
  // builds on the state that the previous one left.
  const after = async (change: () => unknown) => {
    runInAction(change);
    await vi.advanceTimersByTimeAsync(3000);
    return show.index;
  };
  expect(await after(() => here.add("a"))).toBe(0);
  expect(await after(() => here.add("b"))).toBe(1);
  // Without photos the next index is 2 % 0, which is NaN, so no address is found and the index
  // stays.
  expect(await after(() => photos.clear())).toBe(1);
  expect(await after(() => photos.replace(["b", "a"]))).toBe(0);
  expect(await after(show.stop)).toBe(0);
});
