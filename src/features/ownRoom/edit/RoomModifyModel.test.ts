import { expect, test, vi } from "vitest";
import { ask, askReply } from "../../../base/requests/ask";
import { Toast } from "../../../kit/dialogs/Toast";
import { ChatRoomData } from "../../room/session";
import { RoomModifyModel } from "./RoomModifyModel";

vi.mock("../../../base/requests/ask", () => ({ ask: vi.fn(), askReply: vi.fn() }));
const toast = vi.spyOn(Toast, "show").mockReturnValue();

async function edit(info: object) {
  vi.mocked(askReply).mockResolvedValue({ data: { name: "小屋", ...info } } as never);
  const model = new RoomModifyModel({ args: { rid: 7 }, life: new AbortController().signal, close() {} } as never);
  await expect.poll(() => model.draft.value).toBeTruthy();
  return { model, draft: model.draft.value as NonNullable<typeof model.draft.value> };
}

test.each([
  ["wolf", 2, 2],
  ["wolf", undefined, 1],
  ["sing", 2, 1],
])("a %s room with the mode %s is saved with the mode %d", async (type, mode, sent) => {
  const { model } = await edit({ type, mode });
  await model.save.run();
  expect(ask).toHaveBeenLastCalledWith("room/create", { form: expect.objectContaining({ m: sent }) });
});

test("settings that the page does not show are sent back unchanged", async () => {
  const { model } = await edit({ reception: 7, paier: "2" });
  await model.save.run();
  const form = expect.objectContaining({ type: "", reception: "7", paier: "2" });
  expect(ask).toHaveBeenLastCalledWith("room/create", { form });
});

test("a room cannot be locked because of the people who are there now, not of all who ever came", async () => {
  const { model, draft } = await edit({ type: "sing" });
  const room: Partial<ChatRoomData> = { rid: 7, online: 10, config: { real: 5000 } as never };
  vi.spyOn(ChatRoomData, "instance", "get").mockReturnValue(room as never);
  model.lock(draft, true);
  expect(draft.isLocked).toBe(true);
  model.lock(draft, false);
  room.online = 11;
  model.lock(draft, true);
  expect([draft.isLocked, toast.mock.lastCall]).toEqual([false, ["该房间人数较多，无法锁房"]]);
  Object.assign(room, { online: 501, people: 1 }); // a single visitor, although `online` counts more
  model.lock(draft, true);
  expect(draft.isLocked).toBe(true);
});
