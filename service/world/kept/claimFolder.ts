import { randomUUID } from "node:crypto";
import { once } from "node:events";
import { mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { connect, createServer } from "node:net";
import { join } from "node:path";

/** The text that the program at this port sends on connection, or "" if there is none. */
const wordAt = (port: number) =>
  new Promise<string>((done) => {
    if (!(port > 0 && port < 65_536)) return done(""); // a damaged file may contain no port
    let word = "";
    const line = connect({ port, host: "127.0.0.1", timeout: 1000 });
    line.on("data", (piece) => (word += piece));
    line.on("timeout", () => line.destroy());
    line.on("error", () => {}); // no program listens there
    line.on("close", () => done(word));
  });

/** The number in an owner file's name. Each new owner creates the next file, which fails if another process was faster. */
const numberOf = (name: string) => Number(/^owner-?(\d*)$/.exec(name)?.[1] ?? -1);
const fileOf = (folder: string, number: number) => join(folder, number ? `owner-${number}` : "owner");

/**
 * Claims the folder for this process, or returns false if another one has it. The owner listens at a port, because the system
 * closes that even after a crash.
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
