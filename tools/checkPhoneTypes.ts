import { execFile } from "node:child_process";
import type { Plugin } from "vite";

const options = "--noEmit --allowJs --allowImportingTsExtensions --resolveJsonModule --skipLibCheck --types vite/client,node";

/** Checks the file with a phone app's native side against the types of the channels. Returns the compiler's messages. */
export const phoneFaults = (file: string) =>
  new Promise<string>((done) => {
    const call = ["node_modules/typescript/bin/tsc", "--ignoreConfig", "--pretty", "false", ...options.split(" "), file];
    execFile(process.execPath, call, (error, told) => done(error ? told || error.message : ""));
  });

/** Ends the build if a phone app's file has a misspelt channel or method, or a wrong argument or result. */
export const checkPhoneTypes = (file: string | undefined): Plugin => ({
  name: "phoneTypes",
  apply: (config, { command }) => !!file && command === "build" && !config.build?.ssr,
  async buildStart() {
    const faults = await phoneFaults(`${file}`);
    if (!faults) return;
    const advice =
      "src/device/Channels.ts has all channels and methods. Both functions receive `Native` from src/app/ownPhone.ts.";
    this.error(`The phone app's file does not fit the channels:\n${faults}${advice}`);
  },
});
