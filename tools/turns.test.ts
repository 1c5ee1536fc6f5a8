/*
 * Searches the parsed code for conditions whose two branches are the same kind of tappable
 * element, both without a `key`. React keeps the element in place when such a condition changes,
 * so a second tap would land on the new action. `kindOf` names a branch's element only if it
 * matters here, and the test compares both names.
 */
import { expect, test } from "vitest";
import { type AstNode, sources } from "./sources.ts";

interface Part extends AstNode {
  expression: Part;
  consequent: Part;
  alternate: Part;
  openingElement: { name: AstNode; attributes: { name?: AstNode }[] };
}

/** The element's name, if it is a control without a React `key`. */
function kindOf(piece: Part): unknown {
  if (piece.type === "ParenthesizedExpression") return kindOf(piece.expression);
  if (piece.type !== "JSXElement") return undefined;
  const { name, attributes } = piece.openingElement;
  const given = attributes.map((attribute) => `${attribute.name?.name}`);
  return given.some((one) => /^on(Click|Tap)$/.test(one)) && !given.includes("key") ? name.name : undefined;
}

test("of two controls that replace each other one has a key, so that a quick second tap does not reach the new one", () => {
  const turns = sources.flatMap(({ file, pieces, textOf }) =>
    pieces.flatMap(([piece]) => {
      if (piece.type !== "ConditionalExpression") return [];
      const { consequent, alternate } = piece as Part;
      const kind = kindOf(consequent);
      // A key on either branch is enough, as `kindOf` then returns undefined for it.
      return kind && kind === kindOf(alternate) ? `${file}: ${textOf(piece)}` : [];
    }),
  );
  expect(turns).toEqual([]);
});
