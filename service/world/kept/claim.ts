import { randomUUID } from "node:crypto";
import { once } from "node:events";
import { existsSync, mkdirSync, readFileSync, writeFileSync } from "node:fs";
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

/**
 * Tells whether this folder was free; from now on it is ours. Whoever has it says so at a port, which ends with him
 * however he ends: a file or a process number would outlive a kill.
 */
export async function claim(folder: string): Promise<boolean> {
  mkdirSync(folder, { recursive: true });
  const file = join(folder, "owner");
  const [port, word] = existsSync(file) ? readFileSync(file, "utf8").split(" ") : [];
  if (word && (await wordAt(Number(port))) === word) return false;
  const own = randomUUID();
  const server = createServer((line) => line.on("error", () => {}).end(own));
  server.listen(0, "127.0.0.1").unref();
  await once(server, "listening");
  const address = server.address();
  writeFileSync(file, `${typeof address === "object" ? address?.port : 0} ${own}`);
  return true;
}
