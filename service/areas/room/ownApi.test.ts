import { expect, test } from "vitest";
import { accounts } from "../../world/accounts";
import { maySend } from "../chat/kinds";
import { roomTagOf } from "./own";
import "./ownApi";
import { rooms } from "./rooms";

test("an invitation with a forged sender, name, prefix or tag is refused", () => {
  const { uid } = accounts.create();
  const room = rooms.create(accounts.create(), { type: "chat", prefix: "wind" });
  const { rid, name, icon, prefix } = room.config;
  const may = (forged: object) =>
    maySend(
      uid,
      "text",
      JSON.stringify({ type: "invite_room", from: uid, rid, name, icon, prefix, tagName: roomTagOf(room), ...forged }),
    );
  expect(may({})).toBe(true);
  for (const forged of [{ from: 1 }, { name: "官方" }, { prefix: "官方" }, { tagName: "官方认证" }])
    expect(may(forged)).toBe(false);
});
