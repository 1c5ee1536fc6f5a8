import { defineConfig } from "vitest/config";
import { pictures } from "./tools/pictures.ts";

export default defineConfig({
  plugins: [pictures()],
  test: {
    include: ["{src,service,tools}/**/*.test.{ts,tsx}"],
    setupFiles: "tools/testSetup.ts",
    testTimeout: 180_000, // a busy machine is slow
    hookTimeout: 180_000,
    chaiConfig: { truncateThreshold: 300 }, // `npm test` repeats the first line of a failure at its end
    expect: { poll: { timeout: 50_000 } },
  },
});
