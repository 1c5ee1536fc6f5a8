import { randomUUID } from "node:crypto";
import { once } from "node:events";
import { mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { connect, createServer } from "node:net";
import { join } from "node:path";

/** What whoever listens there says at once. */
const wordAt = (port: number) =>
  new Promise<string>((done) => {
    if (!(port > 0 && port < 65_536)) return done(""); // a damaged file names no port
    let word = "";
    const line = connect({ port, host: "127.0.0.1", timeout: 1000 });
    line.on("data", (piece) => (word += piece));
    line.on("timeout", () => line.destroy());
    line.on("error", () => {}); // nobody is there
    line.on("close", () => done(word));
  });

/** Who has the world, or had it. Each start that finds nobody there leaves the next number: of two at once one is the first to do so. */
const numberOf = (name: string) => Number(/^owner-?(\d*)$/.exec(name)?.[1] ?? -1);
const fileOf = (folder: string, number: number) => join(folder, number ? `owner-${number}` : "owner");

/**
 * Tells whether this folder was free; from now on it is ours. Whoever has it says so at a port, which ends with him
 * however he ends: a file or a process number would outlive a kill.
 */
export async function claimFolder(folder: string): Promise<boolean> {
  mkdirSync(folder, { recursive: true });
  const last = Math.max(-1, ...readdirSync(folder).map(numberOf));
  const [port, word] = last < 0 ? [] : readFileSync(fileOf(folder, last), "utf8").split(" ");
  if (word && (await wordAt(Number(port))) === word) return false;
  const own = randomUUID();
  const server = createServer((line) => line.on("error", () => {}).end(own));
  server.listen(0, "127.0.0.1").unref();
  await once(server, "listening");
  const address = server.address();
  try {
    writeFileSync(fileOf(folder, last + 1), `${typeof address === "object" ? address?.port : 0} ${own}`, { flag: "wx" });
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== "EEXIST") throw error;
    return false;
  }
  if (last >= 0) rmSync(fileOf(folder, last), { force: true });
  return true;
}
