import { resolve } from "node:path";
import { SymbolFlags } from "typescript/sync";
import { expect, test } from "vitest";
import { readTypes } from "./readTypes.ts";
import { type AstNode, astNodesIn, sources, sourcesIn } from "./sources.ts";

/** The exports that all screens, chat cards or files of `wire` have, so many files share these names. */
const parts = ["open", "read", "place", "questions"];
/** Exports that may share their name with a browser's type, because no file needs both. */
const likeTheBrowsers = ["Location", "Permissions", "PermissionStatus", "Serial"];

const service = sourcesIn("service");
const shared = sourcesIn("wire");

/** The files that export each name. `kinds`: the keywords of the declarations that count. */
function exportsOf(files: typeof sources, kinds: string) {
  const exported = new Map<string, Set<string>>();
  for (const { file, source } of files)
    for (const [, name = ""] of source.matchAll(new RegExp(`^export (?:async |abstract )?(?:${kinds}) (\\w+)`, "gm")))
      exported.set(name, new Set(exported.get(name)).add(file));
  return exported;
}

test.each([
  ["client", sources],
  ["service", service],
])("no two files of the %s export a function or a value of the same name", (_, own) => {
  const values = [...exportsOf([...own, ...shared], "const|let|function\\*?")].filter(([name]) => /^[a-z]/.test(name));
  expect(values.length).toBeGreaterThan(1000);
  expect(values.filter(([name, { size }]) => size > 1 && !parts.includes(name))).toEqual([]);
});

/** The globals in the installed types. Those of the running Node.js depend on its version. */
function globalNames() {
  const place = "node_modules/@types/node/index.d.ts"; // a file without names of its own
  const visible = { document: resolve(place), position: 0 };
  return readTypes([place], (checker) => checker.getSymbolsInScope(visible, SymbolFlags.Value).map(({ name }) => name));
}

test("no export has the name of a global, or of what we import from a library", () => {
  const all = [...sources, ...service, ...shared];
  const imported = all.flatMap(({ pieces }) =>
    pieces.flatMap(([{ type, source, specifiers }]) =>
      type === "ImportDeclaration" && !/^(\.|node:)/.test((source as { value: string }).value)
        ? (specifiers as { imported?: { name: string } }[]).map(({ imported }) => imported?.name ?? "")
        : [],
    ),
  );
  const taken = new Set([...globalNames(), ...imported]);
  expect(taken.size).toBeGreaterThan(1000);
  const own = exportsOf(all, "const|let|function\\*?|class|interface|type").keys();
  expect([...own].filter((name) => taken.has(name) && ![...parts, ...likeTheBrowsers].includes(name))).toEqual([]);
});

const isHook = (name: unknown) => /^use[A-Z]/.test(`${name}`);
const nameOf = (piece: unknown) => (piece as AstNode | undefined)?.name;

test("only a React hook is called `use…`: a function that calls other hooks", () => {
  const misnamed = [...sources, ...service, ...shared].flatMap(({ file, pieces }) =>
    pieces.flatMap(([piece]) => {
      const isDeclared = piece.type === "FunctionDeclaration" || piece.type === "VariableDeclarator";
      if (!isDeclared || !isHook(nameOf(piece.id))) return [];
      const calls = [...astNodesIn(piece)].some(([{ type, callee }]) => type === "CallExpression" && isHook(nameOf(callee)));
      return calls && file.startsWith("src/") ? [] : `${file}: ${nameOf(piece.id)}`;
    }),
  );
  expect(misnamed).toEqual([]);
});
