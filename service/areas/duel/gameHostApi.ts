import { existsSync } from "node:fs";
import { readFile } from "node:fs/promises";
import { http } from "../../server/http";
import { client } from "../../server/pages";

const files = {
  "host.html": "text/html; charset=utf-8",
  "host.js": "text/javascript; charset=utf-8",
  "worker.js": "text/javascript; charset=utf-8",
};

// the games' own host has nothing but games and the page that keeps them: no request from there reaches the app's answers
for (const [file, type] of Object.entries(files)) {
  http.get(`/game./game/${file}`, async (c) => {
    const folder = existsSync(`${client}/game`) ? `${client}/game` : "public/game";
    return c.body(await readFile(`${folder}/${file}`, "utf8"), 200, { "content-type": type, "cache-control": "no-cache" });
  });
}
