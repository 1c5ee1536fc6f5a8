/*
 * Records the calls that reach a fake engine, to check their order and the sound passed on for a
 * Blob and for a path.
 */
import { expect, test } from "vitest";
import { registerNative } from "../../device/channel";
import { playVoice } from "./playVoice";

test("playVoice writes the page's own sound to a file, and stops the last one first", async () => {
  const calls: unknown[] = [];
  const note = (name: string) => (argument: unknown) => void calls.push([name, argument]);
  registerNative("default_method_channel", { methods: { writeFile: ({ name }) => `/real/${name}` } });
  registerNative("rongcloud", { methods: { stopPlayVoice: note("stop"), startPlayVoice: note("start") } });
  await playVoice(new Blob(["la"]));
  await playVoice("/real/clip");
  const stop = ["stop", undefined];
  // `playVoice` does not await the stop, so this order rests on the order of issuing the calls.
  expect(calls).toEqual([stop, ["start", "/real/voice"], stop, ["start", "/real/clip"]]);
});
