/*
 * Enforces two naming rules on client, service and the shared `wire` folder. The first test finds
 * exports with a pattern on the source text and compares their names between files; the second
 * walks the syntax trees to see whether a function called like a hook calls hooks itself.
 */
import { expect, test } from "vitest";
import { type AstNode, astNodesIn, sources, sourcesIn } from "./sources.ts";

/** The exports that all screens, chat cards or files of `wire` have, so many files share these names. */
const parts = ["open", "read", "place", "questions"];

const service = sourcesIn("service");
const shared = sourcesIn("wire");

/** The files that export each function or value, by its name. */
function exportsOf(files: typeof sources) {
  // Files are kept in a set, so a name matched twice in one file counts once. Only an `export` at
  // the start of a line is found, and classes and types are left out.
  const exported = new Map<string, Set<string>>();
  for (const { file, source } of files)
    for (const [, name = ""] of source.matchAll(/^export (?:async )?(?:const|let|function\*?) (\w+)/gm))
      exported.set(name, new Set(exported.get(name)).add(file));
  return exported;
}

test.each([
  ["client", sources],
  ["service", service],
])("no two files of the %s export a function or a value of the same name", (_, own) => {
  // The shared files join both runs: a name from `wire` may not return on either side, while
  // client and service may use the same one. Names with a capital are not compared.
  const values = [...exportsOf([...own, ...shared])].filter(([name]) => /^[a-z]/.test(name));
  expect(values.length).toBeGreaterThan(0);
  expect(values.filter(([name, { size }]) => size > 1 && !parts.includes(name))).toEqual([]);
});

const isHook = (name: unknown) => /^use[A-Z]/.test(`${name}`);
const nameOf = (piece: unknown) => (piece as AstNode | undefined)?.name;

test("only a React hook is called `use…`: a function that calls other hooks", () => {
  const misnamed = [...sources, ...service, ...shared].flatMap(({ file, pieces }) =>
    pieces.flatMap(([piece]) => {
      const isDeclared = piece.type === "FunctionDeclaration" || piece.type === "VariableDeclarator";
      if (!isDeclared || !isHook(nameOf(piece.id))) return [];
      const calls = [...astNodesIn(piece)].some(([{ type, callee }]) => type === "CallExpression" && isHook(nameOf(callee)));
      // Outside `src/` the prefix is refused even for a function that does call hooks.
      return calls && file.startsWith("src/") ? [] : `${file}: ${nameOf(piece.id)}`;
    }),
  );
  expect(misnamed).toEqual([]);
});
