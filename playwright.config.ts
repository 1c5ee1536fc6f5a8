import { defineConfig } from "@playwright/test";
import type { Options } from "./e2e/journey";
import { chromium } from "./tools/chromium.mjs";

export default defineConfig<object, Options>({
  testDir: "e2e",
  testMatch: "**/*.journey.ts",
  fullyParallel: true,
  workers: "75%",
  timeout: 180_000, // for the busiest machine: none takes a minute on a quiet one
  expect: { timeout: 60_000, toPass: { timeout: 60_000 } }, // a busy machine is no fault of the app
  retries: 1, // `npm test` names whoever needed it
  forbidOnly: !!process.env.CI,
  reporter: [["list"]],
  projects: [
    {},
    { name: "plain", grep: /@plain/, use: { plain: true } },
    { name: "native", grep: /@native/, use: { native: "android" } },
    { name: "iphone", grep: /@iphone/, use: { native: "ios" } },
  ],
  use: {
    launchOptions: {
      executablePath: chromium() ?? "",
      ignoreDefaultArgs: ["--hide-scrollbars"], // people's browsers show them
      args: [
        "--use-fake-device-for-media-stream",
        "--use-fake-ui-for-media-stream",
        "--allow-loopback-in-peer-connection", // else no voice on a machine without a network
        "--autoplay-policy=no-user-gesture-required",
        "--js-flags=--max-lazy --no-opt --no-maglev --liftoff-only", // no page lives long enough to earn better code
      ],
    },
  },
});
