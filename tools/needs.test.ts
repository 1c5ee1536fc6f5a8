/*
 * Runs the plugin's two hooks by hand on a small script and reads the file that it emits. The
 * table's name is the parameter: `m.f` matches the plugin's pattern, any other has to end in its
 * error.
 */
import { expect, test, vi } from "vitest";
import { needs } from "./needs.ts";

/** The files that the plugin lists for a script which loads a sheet and its style, in Vite's format. */
function filesOf(table: string): string[] {
  const { load, generateBundle } = needs() as unknown as Record<string, { handler(...given: unknown[]): void }>;
  const code = `const __vite__mapDeps=(i,m=__vite__mapDeps,d=(${table}||(${table}=["assets/Sheet.js","assets/Sheet.css"])))=>i.map(i=>d[i]);
bring(()=>import("./Sheet.js"),__vite__mapDeps([0,1]))`;
  const emitFile = vi.fn();
  const error = (text: string) => {
    throw new Error(text);
  };
  // Must come first: it records that the preload helper was loaded, without which `generateBundle`
  // fails for any script.
  load?.handler();
  generateBundle?.handler.call({ emitFile, error }, {}, { "common.js": { type: "chunk", code } });
  return JSON.parse(emitFile.mock.calls[0]?.[0].source).files;
}

test("a build fails if its scripts list their styles in an unknown format, as the styles would be missing", () => {
  expect(filesOf("m.f")).toEqual(["assets/Sheet.js", "assets/Sheet.css"]);
  expect(() => filesOf("m.files")).toThrow("tools/needs.ts");
});
