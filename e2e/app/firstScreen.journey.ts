/*
 * Guards the size of the app's start: it finds the scripts and styles named in the built
 * `index.html`, adds up their `.br` copies and allows 130,000 bytes in all. The client has to be
 * built first, since everything is read from its folder.
 */
import { readFileSync, statSync } from "node:fs";
import { join } from "node:path";
import { expect, test } from "../journey";
import { programFolder } from "../service";

test("the first screen loads at most 130 KB of scripts and styles", () => {
  const client = join(programFolder, "client");
  const files = [...readFileSync(join(client, "index.html"), "utf8").matchAll(/assets\/[^"]+\.(?:js|css)/g)].map(
    ([file]) => file,
  );
  // Without matches the sum would be 0 and pass the limit unnoticed.
  expect(files.length).toBeGreaterThan(1);
  const compressed = files.map((file) => ({ file, bytes: statSync(join(client, `${file}.br`)).size }));
  const modules: [file: string, name: string, bytes: number][] = JSON.parse(readFileSync(join(client, ".sizes"), "utf8"));
  // Limited to modules inside the counted files, so the hint names what can really lower the sum.
  const largest = modules.filter(([file]) => files.includes(file)).toSorted((one, other) => other[2] - one[2]);
  const hint = [
    "Load in `app/afterFirstScreen.ts` what the first screen does not need. Its files, compressed:",
    ...compressed.map(({ file, bytes }) => `${bytes} ${file}`),
    "Its largest modules, uncompressed:",
    ...largest.slice(0, 30).map(([, name, bytes]) => `${bytes} ${name}`),
  ];
  expect(
    compressed.reduce((sum, { bytes }) => sum + bytes, 0),
    hint.join("\n"),
  ).toBeLessThanOrEqual(130_000);
});
