import { existsSync } from "node:fs";
import { readFile } from "node:fs/promises";
import { httpApp } from "./httpApp";
import { clientFolder } from "./pages";

const types: Record<string, string> = { html: "text/html; charset=utf-8", js: "text/javascript; charset=utf-8" };

/** Serves files of the client's build from another host than the app's, where no request reaches the API. */
export function registerHostFiles(label: string, folder: string, files: string[]) {
  for (const file of files) {
    httpApp.get(`/${label}./${folder}/${file}`, async (c) => {
      const place = existsSync(`${clientFolder}/${folder}`) ? clientFolder : "public";
      const type = types[file.split(".").at(-1) ?? ""] ?? "";
      return c.body(await readFile(`${place}/${folder}/${file}`, "utf8"), 200, {
        "content-type": type,
        "cache-control": "no-cache",
      });
    });
  }
}
