import { readFileSync } from "node:fs";
import { createServer } from "node:net";
import type { Ports } from "../service";

/** Finds a free port below the ephemeral range, so that no other program takes it first. */
async function freePort(): Promise<number> {
  const port = 10_000 + Math.floor(Math.random() * 20_000);
  const server = createServer();
  const isFree = await new Promise((tell) => server.once("error", () => tell(false)).listen(port, () => tell(true)));
  await new Promise((closed) => server.close(closed));
  return isFree ? port : freePort();
}

/** Reads the configuration in docs/real-service.md for this machine. `ports` maps each port named there to a free one. */
export async function readPage(domain: string, client: string) {
  const page = readFileSync("docs/real-service.md", "utf8");
  const [, config = ""] = /```nginx\n(.*?)```/s.exec(page) ?? [];
  const [, service = ""] = /--ports '(.*?)'/.exec(page) ?? [];
  const named = /(?<=listen |127\.0\.0\.1:|":)\d+/g;
  const ports: Record<string, number> = {};
  for (const port of `${config}${service}`.match(named) ?? []) ports[port] ??= await freePort();
  const here = (text: string) =>
    text
      .replace(named, (port) => `${ports[port]}`)
      .replaceAll("/etc/ssl/example.org", "own")
      .replaceAll("example.org", domain)
      .replaceAll("/srv/quorin", client);
  return { config: here(config), service: JSON.parse(here(service)) as Ports, ports };
}
