import { defineConfig } from "@playwright/test";
import type { Options } from "./e2e/journey";
import { chromium } from "./tools/chromium.mjs";

export default defineConfig<object, Options>({
  testDir: "e2e",
  testMatch: "**/*.journey.ts",
  fullyParallel: true,
  workers: "75%",
  timeout: 180_000, // for a busy machine: none takes a minute on a quiet one
  expect: { timeout: 60_000, toPass: { timeout: 60_000 } }, // a busy machine is slow
  retries: 1, // `npm test` names the journeys that needed it
  maxFailures: 20, // an app that does not start would fail them all, slowly
  forbidOnly: !!process.env.CI,
  reporter: [["list"]],
  projects: [
    {},
    { name: "plain", grep: /@plain/, use: { plain: true } },
    { name: "native", grep: /@native/, use: { native: "android" } },
    { name: "iphone", grep: /@iphone/, use: { native: "ios" } },
  ],
  use: {
    actionTimeout: 60_000, // as for expectations; taps wait for a shorter time (`thumb.ts`)
    trace: { mode: "retain-on-failure", screenshots: false, sources: false }, // screenshots would double the work of each journey
    launchOptions: {
      executablePath: chromium() ?? "",
      ignoreDefaultArgs: ["--hide-scrollbars"], // users' browsers show scroll bars
      args: [
        "--use-fake-device-for-media-stream",
        "--use-fake-ui-for-media-stream",
        "--allow-loopback-in-peer-connection", // or else a machine without a network has no voice
        "--autoplay-policy=no-user-gesture-required",
        "--js-flags=--max-lazy --no-opt --no-maglev --liftoff-only", // no page lives long enough to profit from faster code
      ],
    },
  },
});
