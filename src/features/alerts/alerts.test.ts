import { expect, test, vi } from "vitest";
import { Util } from "../../base/phone/Util";
import { Session } from "../../base/session/Session";
import { DropDownAlert } from "../../kit/dialogs/DropDownAlert";
import { Im } from "../../link/im/Im";
import { hearMessage } from "./alerts";

test.each([
  ["a message", { type: "text", extra: "" }, 1],
  ["a call, which rings", { type: "text", extra: '{"type":"phone"}' }, 0],
  ["what he did in a group himself", { type: "info", extra: '{"by":9}' }, 0],
  ["what another one did there", { type: "info", extra: '{"by":8}' }, 1],
  ["an answer to an invitation, which a toast tells", { type: "info", extra: '{"type":"game.response","value":2}' }, 0],
])("%s", async (_, content, alerts) => {
  vi.spyOn(Util, "isAppActive", "get").mockReturnValue(true);
  vi.spyOn(Session, "uid", "get").mockReturnValue(9);
  vi.spyOn(Im, "getMessage").mockResolvedValue(content as never);
  const show = vi
    .spyOn(DropDownAlert, "show")
    .mockReset()
    .mockReturnValue(undefined as never);
  await hearMessage({ messageId: 1, left: 0, message: { conversationType: "private", targetId: "7" } });
  expect(show).toHaveBeenCalledTimes(alerts);
});
