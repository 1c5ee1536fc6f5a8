import { readdirSync, readFileSync } from "node:fs";
import { SourceMap } from "node:module";

/** Finds a text of a build's first script in the sources, by its source map. Returns the rest of that source line. */
export function findOriginalSource(text: string, client: string): string {
  const [script = ""] = readdirSync(`${client}/assets`).filter((name) => /^first-.*\.js$/.test(name));
  const lines = readFileSync(`${client}/assets/${script}`, "utf8").split("\n");
  const line = lines.findIndex((line) => line.includes(text));
  const map = JSON.parse(readFileSync(`${client}-maps/assets/${script}.map`, "utf8"));
  const entry = new SourceMap(map).findEntry(line, lines[line]?.lastIndexOf(text) ?? 0);
  if (!("originalSource" in entry)) return "";
  const source: string = map.sourcesContent[map.sources.indexOf(entry.originalSource)];
  return source.split("\n")[entry.originalLine]?.slice(entry.originalColumn) ?? "";
}
