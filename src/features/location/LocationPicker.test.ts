/*
 * Checks which messages LocationPicker takes for a place: sender, origin and content must all fit.
 */
import { expect, test } from "vitest";
import { LocationPicker } from "./LocationPicker";

/**
 * Only the identity of the window counts here, so an empty object will do.
 */
const page = {} as Window;
const place = { location: "113.93,22.53", name: "海边的长椅", address: "深圳湾公园" };

// The last case comes from the right window with another origin, so the origin check alone rejects
// it.
test.each([
  ["the chosen place", { source: page, origin: "https://map.test", data: place }, [place]],
  ["another message of the page", { source: page, origin: "https://map.test", data: { command: "COMMAND_GET_TITLE" } }, []],
  ["a text", { source: page, origin: "https://map.test", data: "113.93,22.53" }, []],
  ["another frame", { source: {}, origin: "https://map.test", data: place }, []],
  ["a page that has replaced it", { source: page, origin: "https://thief.test", data: place }, []],
])("the app takes a place, and only from the map's page: %s", (_, event, taken) => {
  const got: unknown[] = [];
  new LocationPicker("https://map.test/picker/?key=1", (place) => got.push(place)).handleMessage(page, event as MessageEvent);
  expect(got).toEqual(taken);
});
