import { defineConfig } from "vitest/config";
import { pictures } from "./tools/pictures.ts";

export default defineConfig({
  plugins: [pictures()],
  test: {
    include: ["{src,service,tools}/**/*.test.{ts,tsx}"],
    setupFiles: "tools/testSetup.ts",
    testTimeout: 180_000, // a busy machine is slow, not wrong
    hookTimeout: 180_000,
    chaiConfig: { truncateThreshold: 300 }, // the last lines of `npm test` have a failure's first one
    expect: { poll: { timeout: 50_000 } },
  },
});
