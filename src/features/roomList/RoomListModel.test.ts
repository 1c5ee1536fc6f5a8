/*
 * Checks when the model asks for rooms, with the request replaced by a mock that returns no rows.
 */
import { expect, test, vi } from "vitest";
import { RoomListModel } from "./RoomListModel";
import { loadRooms } from "./roomListApi";

// Vitest moves this call above the imports, so the model already gets the mock.
vi.mock("./roomListApi", () => ({ loadRooms: vi.fn(async () => []) }));

test("a list of rooms loads once when it is first shown, and again when the user comes back to it", () => {
  const rooms = new RoomListModel(new AbortController().signal);
  const show = (type: string) => {
    rooms.list(type);
    rooms.selectPage(type);
  };
  rooms.list("newActive");
  for (const type of ["radio", "newActive", "radio"]) show(type);
  // Two first showings load once each, then two returns reload. The opening tab counts as visited
  // from the start, so its second showing is a reload.
  expect(vi.mocked(loadRooms).mock.calls.map(([type]) => type)).toEqual(["newActive", "radio", "newActive", "radio"]);
});
