/*
 * Runs the type check of a phone app's file on the example from the guide, first as it stands and
 * then with three mistakes put in. This keeps the guide in step with the channels, and shows that
 * the check does find faults.
 */
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join, resolve } from "node:path";
import { expect, onTestFinished, test } from "vitest";
import { phoneFaults } from "./checkPhoneTypes";

/** The example in the guide to a phone app. */
const [, example = ""] = /```ts\n(import type \{ Native \}.*?)```/s.exec(readFileSync("docs/real-service.md", "utf8")) ?? [];

test("the guide's native side fits the channels, and misspelt names and wrong arguments are reported", async () => {
  const folder = mkdtempSync(join(tmpdir(), "phone-"));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const own = join(folder, "phone.ts");
  writeFileSync(join(folder, "phoneBridge.ts"), "export declare const phone: any;");
  // The copy lies in a temporary folder, from which the guide's relative path would not lead to
  // this project.
  const guide = example.replace("./quorin", resolve("."));
  writeFileSync(own, guide);
  expect(await phoneFaults(own)).toBe("");

  // If the guide no longer has these words, or no example is found, nothing is replaced and the
  // messages expected below are missing. So the test cannot pass on an empty example.
  const wrong = guide
    .replace('"wechat"', '"wechta"')
    .replace("getWalleChannel", "getWaleChannel")
    .replace("setEnableSpeakerphone: (on)", "setEnableSpeakerphone: (on: string)");
  writeFileSync(own, wrong);
  const told = await phoneFaults(own);
  expect(told).toContain(`'"wechta"' is not assignable`);
  expect(told).toContain("Did you mean to write 'getWalleChannel'?");
  expect(told).toContain("Type 'boolean' is not assignable to type 'string'");
});
