import { build, installPackages, run } from "./setup.mjs";

installPackages();
build();
process.exit(run(process.execPath, "dist/service/main.js", ...process.argv.slice(2)) ? 0 : 1);
