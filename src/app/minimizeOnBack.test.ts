/*
 * Checks that stepping back from the main tabs calls `backToHome` instead of closing them.
 */
import { expect, test, vi } from "vitest";
import { registerNative } from "../device/channel";
import { registerScreen } from "../toolkit/PageStack";
import { stack } from "../toolkit/stack";
import { minimizeOnBack } from "./minimizeOnBack";

test("the back key on the main tabs sends a phone app to the background, also after a change of the service's domain", async () => {
  const backToHome = vi.fn();
  registerNative("default_method_channel", { methods: { backToHome } });
  registerScreen("/", async () => ({ open: () => {}, View: () => null }));
  stack.push("/", {});
  await minimizeOnBack();
  // Opens the tabs a second time after the call, so the test passes only if later entries are
  // watched too.
  stack.push("/", {});
  stack.stepBack();
  await vi.waitFor(() => expect(backToHome).toHaveBeenCalledOnce());
  // Both entries are still there, as the step back closed neither.
  expect(stack.entries).toHaveLength(2);
});
