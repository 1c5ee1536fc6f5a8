import { command } from "../../server/control";
import { readForm } from "../../server/form";
import { http } from "../../server/http";

interface Crash {
  exception: string;
  stackTrace: string;
}

declare module "../../server/control" {
  interface Commands {
    /** What clients did not catch, oldest first. */
    crashes(args: object): Crash[];
  }
}

const crashes: Crash[] = [];

http.post("/log./crash", async (c) => {
  const { exception = "", stackTrace = "" } = (await readForm(c.req.raw)).fields;
  console.error(`A client crashed: ${stackTrace === "null" ? exception : stackTrace}`);
  crashes.push({ exception, stackTrace });
  if (crashes.length > 100) crashes.shift();
  return c.body(null);
});

command("crashes", () => crashes);
