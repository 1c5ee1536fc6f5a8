import { setUp } from "./setup.mjs";

const programs = await setUp();
await import(`../${programs}/service/main.js`);

// npm passes an end on to its shell, which leaves us behind with our ports
const parent = process.ppid;
setInterval(() => process.ppid === parent || process.kill(process.pid, "SIGTERM"), 500).unref();
