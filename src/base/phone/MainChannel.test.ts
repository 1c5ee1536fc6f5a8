/*
 * Registers a native side that only returns a path, and checks that `takeFile` then finds the very
 * same Blob under it.
 */
import { expect, test } from "vitest";
import { registerNative } from "../../device/channel";
import { takeFile } from "../../device/files";
import { MainChannel } from "./MainChannel";

test("the browser's own engines find a file that was written by the phone's native side", async () => {
  registerNative("default_method_channel", { methods: { writeFile: () => "/data/7.jpg" } });
  const file = new Blob(["7"]);
  expect(takeFile(await MainChannel.writeFile(file))).toBe(file);
});
