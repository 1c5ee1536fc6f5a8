/*
 * Puts a fake backToHome on the native channel, opens the root screen before and after stayAtHome,
 * then steps back once: the fake must be called once and both entries must stay on the stack.
 */
import { expect, test, vi } from "vitest";
import { registerNative } from "../device/channel";
import { screen } from "../toolkit/PageStack";
import { stack } from "../toolkit/stack";
import { stayAtHome } from "./stayAtHome";

test("the back key of a phone app leads from the main tabs to the background, also from those that a move of the service has opened", async () => {
  const backToHome = vi.fn();
  registerNative("default_method_channel", { methods: { backToHome } });
  screen("/", async () => ({ open: () => {}, View: () => null }));
  stack.push("/", {});
  await stayAtHome();
  stack.push("/", {});
  stack.stepBack();
  await vi.waitFor(() => expect(backToHome).toHaveBeenCalledOnce());
  expect(stack.entries).toHaveLength(2);
});
