/*
 * Searches the syntax trees of the sources for `setting(…)` calls and `requestName` templates, and
 * compares the names in them with the lines of src/kept.txt. Both lists must be equal, so a name
 * that vanishes from the code fails the test as well as a new one.
 */
import { readFileSync } from "node:fs";
import { expect, test } from "vitest";
import { type AstNode, sources } from "./sources.ts";

const hint = `src/kept.txt lists the names of all that phones keep: add new ones.
Go on reading a setting under its old name, or its value is lost. Keep a request's old name beside the new one
(\`formerRequestName\`), or a response that got lost before an update is paid for twice.
Remove a name from the list only if the app no longer needs what phones have stored under it.`;

/** The name of a setting or request, from its syntax node. Values inserted into a template appear as "{}". */
function nameIn({ type, value, quasis }: AstNode): string {
  if (type !== "TemplateLiteral") return `${value}`;
  // Joins the raw text around the inserted values: `a/${b}/c` becomes "a/{}/c", whatever
  // expression stands inside.
  return (quasis as { value: { raw: string } }[]).map(({ value }) => value.raw).join("{}");
}

test("data stored on phones can still be read after an update", () => {
  const kept = sources.flatMap(({ pieces, textOf }) =>
    pieces.flatMap(([piece]) => {
      if (piece.type === "CallExpression" && textOf(piece.callee as AstNode) === "setting")
        return `setting ${nameIn((piece.arguments as [AstNode])[0])}`;
      if (piece.type === "TaggedTemplateExpression" && textOf(piece.tag as AstNode) === "requestName")
        return `wish ${nameIn(piece.quasi as AstNode)}`;
      return [];
    }),
  );
  // A name used in several places counts once. The file has to keep the order of `sort()`, one
  // name a line.
  expect([...new Set(kept)].sort(), hint).toEqual(readFileSync("src/kept.txt", "utf8").trimEnd().split("\n"));
});
