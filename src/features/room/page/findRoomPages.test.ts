import { expect, test } from "vitest";
import { registerScreen } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { closeRoomPages } from "./findRoomPages";

test.each(["/phone", "/game"])("a room that closes takes its pages along, but not %s and the pages above that", (name) => {
  for (const page of ["/", "/room", "/userChat", name, "/gifts"]) {
    registerScreen(page as "/room", async () => ({ open: () => ({}), View: () => null }));
    stack.open(page as "/room", {} as never);
  }
  closeRoomPages();
  expect(stack.entries.slice(-3).map(({ name }) => name)).toEqual(["/", name, "/gifts"]);
  stack.popUntil("/" as "/room");
});
