import { existsSync, readFileSync } from "node:fs";
import { request as ask, type IncomingMessage } from "node:http";
import { createServer } from "node:https";
import { type AddressInfo, connect } from "node:net";
import { extname, join } from "node:path";
import { CipherContext } from "werift";
import type { Ports } from "../service";

const types: Record<string, string> = {
  ".html": "text/html; charset=utf-8",
  ".js": "text/javascript",
  ".css": "text/css",
  ".json": "application/json",
  ".svg": "image/svg+xml",
  ".webp": "image/webp",
  ".png": "image/png",
  ".wasm": "application/wasm",
};

/** A file of the client, or its page, by the rules of docs/real-service.md. Nothing: the service answers. */
function fileFor(client: string, { method, url = "", headers }: IncomingMessage) {
  if (method !== "GET" || !headers.host?.startsWith("api.")) return undefined;
  const { pathname, searchParams } = new URL(url, "https://api");
  if (/\.\w+$/.test(pathname) && existsSync(join(client, pathname))) return join(client, pathname);
  const isPage = headers.accept?.includes("text/html") && !searchParams.has("_sign");
  return isPage ? join(client, "index.html") : undefined;
}

/** Serves a build over https on one free port, which it gives, and passes on what is the service's. */
export async function serveOwn(client: string, ports: Ports, life: AbortSignal): Promise<number> {
  const { certPem: cert, keyPem: key } = await CipherContext.createSelfSignedCertificateWithKey({ signature: 3, hash: 4 }, 23);
  const server = createServer({ cert, key }, (request, response) => {
    const file = fileFor(client, request);
    if (file) return void response.setHeader("content-type", types[extname(file)] ?? "").end(readFileSync(file));
    const { method, url, headers } = request;
    const passed = ask({ host: "127.0.0.1", port: ports.api, method, path: url, headers }, (answer) => {
      response.writeHead(answer.statusCode ?? 502, answer.headers);
      answer.pipe(response);
    });
    passed.on("error", () => response.destroy());
    request.pipe(passed);
  });
  server.on("upgrade", ({ method, url, rawHeaders, headers }, stream, head) => {
    const port = { 6545: ports.room, 8545: ports.app }[headers.host?.split(":")[1] ?? ""] ?? ports.api;
    const lines = rawHeaders.map((text, index) => (index % 2 ? `${text}\r\n` : `${text}: `)).join("");
    const line = connect(port, "127.0.0.1", () => line.write(`${method} ${url} HTTP/1.1\r\n${lines}\r\n`));
    for (const end of [line, stream]) end.on("error", () => [line, stream].map((one) => one.destroy()));
    line.write(head);
    stream.pipe(line).pipe(stream);
  });
  life.addEventListener("abort", () => {
    server.close();
    server.closeAllConnections();
  });
  await new Promise<void>((open) => server.listen(0, "127.0.0.1", open));
  return (server.address() as AddressInfo).port;
}
