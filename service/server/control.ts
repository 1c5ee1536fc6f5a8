import { http } from "./api";

type Command = (args: never) => unknown;

/** What tests and the control page may do to this world, typed once for both. */
// biome-ignore lint/suspicious/noEmptyInterface: each area adds its commands
export interface Commands {}

const commands = new Map<string, Command>();

/** Declare it beside the call: `interface Commands { person(args: Facts): Person }`. */
export function command<Name extends keyof Commands>(name: Name, run: Commands[Name]) {
  commands.set(name, run as Command);
}

http.post("/control/:command", async (c) => {
  const run = commands.get(c.req.param("command"));
  return run ? c.json({ gives: await run((await c.req.json()) as never) }) : c.text("No such command", 404);
});
