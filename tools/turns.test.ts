import { expect, test } from "vitest";
import { type Piece, sources } from "./sources.ts";

interface Part extends Piece {
  expression: Part;
  consequent: Part;
  alternate: Part;
  openingElement: { name: Piece; attributes: { name?: Piece }[] };
}

/** The element's name if it is a control without a key. */
function kindOf(piece: Part): unknown {
  if (piece.type === "ParenthesizedExpression") return kindOf(piece.expression);
  if (piece.type !== "JSXElement") return undefined;
  const { name, attributes } = piece.openingElement;
  const given = attributes.map((attribute) => `${attribute.name?.name}`);
  return given.some((one) => /^on(Click|Tap)$/.test(one)) && !given.includes("key") ? name.name : undefined;
}

test("of two controls that take turns one has a key: else they are one, and a quick second tap reaches the other", () => {
  const turns = sources.flatMap(({ file, pieces, textOf }) =>
    pieces.flatMap(([piece]) => {
      if (piece.type !== "ConditionalExpression") return [];
      const { consequent, alternate } = piece as Part;
      const kind = kindOf(consequent);
      return kind && kind === kindOf(alternate) ? `${file}: ${textOf(piece)}` : [];
    }),
  );
  expect(turns).toEqual([]);
});
