import { build, installPackages } from "./setup.mjs";

installPackages();
build();
await import("../dist/service/main.js"); // in this very process, so that whoever ends it frees its ports
