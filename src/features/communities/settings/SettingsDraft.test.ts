/*
 * Tests `SettingsDraft` with a plain entry object and mocked saving: what is sent on submit, and
 * when leaving the page asks first. The helper `open` returns the draft once its first load has
 * ended, well or badly.
 */
import { when } from "mobx";
import { expect, test, vi } from "vitest";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { SettingsDraft } from "./SettingsDraft";

interface Settings {
  name: string;
  quiet: boolean;
}

async function open(load: () => Promise<Settings>) {
  // The draft puts its own `mayLeave` on this object, so the tests call it through `entry`.
  const entry = { life: new AbortController().signal, close: vi.fn(), mayLeave: async () => true as boolean };
  const save = vi.fn(async () => {});
  const draft = new SettingsDraft<Settings>(entry, { load, save, question: "save?", success: () => "saved" });
  await when(() => draft.saved.answer.is !== "loading");
  return { draft, entry, save };
}

test("saving sends the user's changes, and keeps what another manager saved meanwhile", async () => {
  const service = { name: "晚风", quiet: false };
  const { draft, entry, save } = await open(async () => ({ ...service }));
  // Nothing has changed yet, so this neither saves nor closes; the single calls expected at the
  // end prove it.
  await draft.submit.run();
  draft.set({ name: "海风" });
  // Changes the service after the first load. The draft still shows false, but the saved value
  // must be true.
  service.quiet = true;
  expect(draft.value).toEqual({ name: "海风", quiet: false });
  await draft.submit.run();
  expect(save.mock.calls).toEqual([[{ name: "海风", quiet: true }]]);
  expect(entry.close).toHaveBeenCalledOnce();
});

test("leaving asks only if there are changes, and settings that could not be loaded cannot be saved", async () => {
  const ask = vi.spyOn(ConfirmDialog, "show").mockResolvedValue(undefined);
  const { draft, entry } = await open(async () => ({ name: "晚风", quiet: false }));
  draft.set({ quiet: true });
  expect(await entry.mayLeave()).toBe(false);
  ask.mockResolvedValue(false);
  expect(await entry.mayLeave()).toBe(true);
  // Back to the loaded value, which counts as no change.
  draft.set({ quiet: false });
  ask.mockClear();
  expect(await entry.mayLeave()).toBe(true);

  const failed = await open(() => Promise.reject(new Error("offline")));
  await failed.draft.submit.run();
  expect([await failed.entry.mayLeave(), failed.save.mock.calls, ask.mock.calls]).toEqual([true, [], []]);
});
