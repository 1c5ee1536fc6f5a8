import { expect, test, vi } from "vitest";
import { Config } from "../../../base/phone/Config";
import { Session } from "../../../base/session/Session";
import { stack } from "../../../toolkit/stack";

/**
 * `vi.mock` moves above the imports, so the function that it uses must be hoisted too. `loading`
 * stays true, so the `when` in `resumeVisit` never acts.
 */
const enter = vi.hoisted(() => vi.fn(() => ({ loading: true, life: new AbortController().signal })));
vi.mock("../session/ChatRoomData", () => ({ ChatRoomData: { enter } }));

test("a reloaded page goes on with its visit, but not while the youth mode blocks the app", async () => {
  const note = JSON.stringify({ rid: 7, uid: 5, at: Date.now() });
  vi.stubGlobal("sessionStorage", { getItem: () => note, removeItem() {} });
  vi.stubGlobal("addEventListener", () => {});
  // Imported only after the stubs, because the module calls `addEventListener` while it loads.
  const { resumeVisit } = await import("./resumeVisit");
  await Config.init();
  await Session.setValues({ uid: 5, token: "t" });
  resumeVisit();
  expect(enter).toHaveBeenCalledExactlyOnceWith(7, { isBack: true });
  stack.shut();
  // The stub still returns the note after its removal, so only the shut stack can prevent a second
  // entry.
  resumeVisit();
  expect(enter).toHaveBeenCalledOnce();
});
