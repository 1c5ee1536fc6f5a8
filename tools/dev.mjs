import { bin, installPackages, run } from "./setup.mjs";

installPackages();
if (!bin("vite", "build", "--ssr", "service/main.ts", "--mode", "standalone", "--logLevel", "warn")) process.exit(1);
run(process.execPath, "--enable-source-maps", "dist/service/main.js", "--dev", ...process.argv.slice(2));
