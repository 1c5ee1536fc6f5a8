import { setUp } from "./setup.mjs";

const programs = await setUp();
await import(`../${programs}/service/main.js`);

// ends together with npm, which only stops its shell and would leave this process with its ports
const parent = process.ppid;
setInterval(() => process.ppid === parent || process.kill(process.pid, "SIGTERM"), 500).unref();
