/*
 * Checks when a form lets its text be saved, which text it hands over, and what a failed save
 * leaves behind. The models start from the name 阿柚 and get their new text through `change`, while
 * the mocked `close` receives what was saved. Saving is asynchronous, so its outcome is awaited
 * with `waitFor`.
 */
import { expect, test, vi } from "vitest";
import { FormModel } from "./FormModel";
import type { FormConfig } from "./openFormScreen";

function open(text: string, config: Partial<FormConfig> = {}) {
  const close = vi.fn();
  const form = new FormModel({ args: { value: "阿柚", ...config }, life: new AbortController().signal, close });
  form.change(text);
  return { form, close };
}

test.each([
  ["阿柚", true, false],
  ["阿柚酱", false, true],
  ["", true, true],
  ["  ", false, false],
  ["\u200b", false, false],
])("a name that becomes '%s' (empty allowed: %s) can be saved: %s", (text, allowEmpty, can) => {
  expect(open(text, { allowEmpty }).form.canSave).toBe(can);
});

test("the button saves the trimmed text, Enter the text as it was typed", async () => {
  const [button, key, nothing] = [open(" 小兔 "), open(" 小兔 "), open("  ", { allowEmpty: false })];
  button.form.save();
  key.form.send();
  nothing.form.send();
  await vi.waitFor(() => expect([button, key].map(({ close }) => close.mock.calls)).toEqual([[["小兔"]], [[" 小兔 "]]]));
  // Checked after the wait, so that a save wrongly started by the third form has had time to reach
  // `close`.
  expect(nothing.close).not.toHaveBeenCalled();
});

test("a form stays open with its text and the error until the text is saved", async () => {
  // Fails once and then succeeds, so the same form has to recover from its error.
  const save = vi.fn().mockRejectedValueOnce(new Error("昵称太长了")).mockResolvedValue(undefined);
  const { form, close } = open("小兔", { save });
  form.save();
  await vi.waitFor(() => expect(form.reason).toBe("昵称太长了"));
  expect([form.text, form.canSave, close.mock.calls]).toEqual(["小兔", true, []]);
  form.save();
  await vi.waitFor(() => expect(close).toHaveBeenCalledExactlyOnceWith("小兔"));
  expect(form.reason).toBe("");
});
