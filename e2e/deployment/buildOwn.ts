import { execFile } from "node:child_process";
import { mkdirSync, writeFileSync } from "node:fs";
import { resolve } from "node:path";
import { promisify } from "node:util";
import localValues from "../../wire/deployment.json" with { type: "json" };

const run = promisify(execFile);

/** Example values, as an operator with a service at `domain` writes them. */
function valuesFor(domain: string) {
  const { local: _, ...values } = localValues;
  const own = Object.entries(values).map(([name, value]) => {
    if (typeof value !== "string") return [name, value];
    return [name, value.startsWith("http") ? `https://api.${domain}${new URL(value).pathname}` : `own ${name}`];
  });
  const plain = { mainDomain: domain, ownDomains: [domain], userHttps: true, useCustomPort: false };
  return { ...Object.fromEntries(own), ...plain, iosChannel: "appstore", voiceEngine: "own" };
}

/** Builds the client for a service at `domain`, and the local service with the same values. */
export async function buildOwn(domain: string, folder: string) {
  mkdirSync(folder, { recursive: true });
  const file = resolve(folder, "deployment.json");
  writeFileSync(file, JSON.stringify(valuesFor(domain)));
  const env = { ...process.env, QUORIN_DEPLOYMENT: file, QUORIN_PHONE: resolve("e2e/deployment/phone.ts") };
  const build = (program: string, ...options: string[]) => {
    const place = ["--outDir", resolve(folder, "dist", program), "--bypass-lock", "--logLevel", "warn"];
    return run(process.execPath, ["node_modules/vite/bin/vite.js", "build", ...options, ...place], { env });
  };
  await Promise.all([build("client"), build("service", "--ssr", "service/main.ts")]);
}
