import { readdirSync, readFileSync } from "node:fs";
import { dirname, resolve } from "node:path";
import { createFileSystemLayer } from "typescript/fs";
import { API, formatDiagnostics } from "typescript/sync";
import { expect, test } from "vitest";

const guides = import.meta.glob<string>(["/*.md", "/{bench,docs,e2e,public,service,src,tools,wire}/**/*.md"], {
  query: "?raw",
  import: "default",
  eager: true,
});

/** Matches an example. Its first line may name the file it belongs to, from which its imports are resolved. */
const example = /^ *```(tsx?|js|json)\n(?: *\/\/ (\S+\/)\S+$)?.*?^ *```$/gms;

/** The examples of all guides as virtual files, in which each keeps its line numbers from the guide. */
const examples = Object.entries(guides).flatMap(([path, page]) =>
  [...page.matchAll(example)].map(({ index, 0: whole, 1: type, 2: folder }, number) => {
    const guide = path.slice(1);
    const file = resolve(folder ?? dirname(guide), `${guide.replace(/\W/g, "-")}-${number}.${type}`);
    return { guide, file, code: page.slice(0, index).replace(/.+/g, "") + whole.replace(/^ *```.*/gm, "") };
  }),
);

/** The file with the kinds of rooms. The guide to rooms adds the party game `spy` to it. */
const kinds = resolve("wire/roomKinds.ts");
const kindsWithSpy = readFileSync(kinds, "utf8").replace("  game: {", '$& spy: { name: "", activity: "", color: "" },');

/** The path and content of the app's own file that the example of a phone app imports. */
const phoneBridge = [resolve("docs/phoneBridge.ts"), "export declare const phone: any;"] as const;

test("examples in guides compile", () => {
  const api = new API();
  const { options } = api.parseConfigFile(resolve("tsconfig.json"));
  const { operation } = api.createSnapshot({
    fileSystem: createFileSystemLayer(
      [...examples.map(({ file, code }) => [file, code] as const), phoneBridge, [kinds, kindsWithSpy]],
      {
        symlinks: { [resolve("docs/quorin")]: { target: resolve(".") } },
      },
    ),
    createPrograms: [
      {
        rootFiles: examples.map(({ file }) => file),
        compilerOptions: { ...options, noUnusedLocals: false, noUnusedParameters: false },
      },
    ],
  });
  const [program] = operation.createdPrograms;
  const faults = examples.map(({ guide, file }) => {
    const found = [...program.getSyntacticDiagnostics(file), ...program.getSemanticDiagnostics(file)];
    return formatDiagnostics(found, api).replace(/^[^\s(]+/gm, guide);
  });
  api.close();
  expect(faults.join("")).toBe("");
});

/** Words that guides may use although the code lacks them: other programs, parts of keys, and the party game of one guide. */
const foreign = /^(npx|anim|protect|spy.*)$/i;

test("names and commands in guides exist, except in docs, which names much of other companies", () => {
  const files = ["src", "service", "wire", "e2e", "bench", "tools", "public"].flatMap((folder) =>
    readdirSync(folder, { recursive: true, encoding: "utf8" }).map((file) => `${folder}/${file}`),
  );
  files.push(...readdirSync("."));
  const texts = files.filter((file) => /\.(tsx?|m?js|json|css|html|txt)$/.test(file));
  const code = texts.map((file) => readFileSync(file, "utf8").replace(/\/\*.*?\*\/|\/\/ .*?$/gms, ""));
  const known = new Set(`${files} ${code}`.match(/\w+/g));
  const own = Object.entries(guides).filter(([path]) => !path.startsWith("/docs/"));
  const lost = own.flatMap(([path, page]) =>
    [...page.replace(example, "").matchAll(/^ *```sh$.*?^ *```$|`[^`\n]+`/gms)].flatMap(([text]) =>
      (text.match(/(?<![\w\\])[a-z_]\w*/gi) ?? [])
        .filter((name) => !known.has(name) && !foreign.test(name))
        .map((name) => `${path.slice(1)}: ${name}`),
    ),
  );
  expect(lost, "No file contains these names").toEqual([]);
});
