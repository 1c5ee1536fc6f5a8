import { defineConfig } from "@playwright/test";
import { chromium } from "./tools/chromium.mjs";

export default defineConfig({
  testDir: "e2e",
  testMatch: "**/*.journey.ts",
  fullyParallel: true,
  workers: 4,
  timeout: 30_000,
  forbidOnly: !!process.env.CI,
  reporter: [["list"]],
  use: {
    launchOptions: {
      executablePath: chromium() ?? "",
      args: [
        "--use-fake-device-for-media-stream",
        "--use-fake-ui-for-media-stream",
        "--allow-loopback-in-peer-connection", // else no voice on a machine without a network
        "--autoplay-policy=no-user-gesture-required",
      ],
    },
  },
});
