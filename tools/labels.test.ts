/*
 * Collects the JSX elements called `button`, in any case, and reports those in which no name for a
 * screen reader can be found. `isNamed` checks an element's own attributes and then asks `speaks`
 * about its children, which calls `isNamed` again for nested elements, so the search goes down
 * until something gives text.
 */
import { expect, test } from "vitest";
import { type AstNode, sources } from "./sources.ts";

interface Part extends AstNode {
  children?: Part[];
  openingElement: { name: Part; attributes: Part[] };
  expression: Part;
  right: Part;
  consequent: Part;
  alternate: Part;
  name: Part | string;
}

const naming = /^(aria-(label(ledby)?|hidden)|label|alt)$/;

/**
 * A spread counts as a name, because the syntax does not show which attributes it brings.
 */
const isNamed = ({ openingElement, children = [] }: Part) =>
  openingElement.attributes.some(({ type, name }) => type === "JSXSpreadAttribute" || naming.test(`${(name as Part).name}`)) ||
  children.some(speaks);

/** Whether a screen reader may find text in this JSX node. Our picture components have none by themselves, others may. */
function speaks(piece: Part): boolean {
  if (piece.type === "JSXText") return `${piece.value}`.trim() !== "";
  if (piece.type === "JSXExpressionContainer") return speaks(piece.expression);
  // In `open && <Icon />` the left side is the condition, so only the right one is examined.
  if (piece.type === "LogicalExpression") return speaks(piece.right);
  if (piece.type === "ConditionalExpression") return speaks(piece.consequent) || speaks(piece.alternate);
  if (piece.type === "JSXFragment") return (piece.children ?? []).some(speaks);
  // Other expressions, such as a variable or a call, are taken for text. Only `null` and empty
  // braces are not.
  if (piece.type !== "JSXElement") return piece.type !== "JSXEmptyExpression" && piece.value !== null;
  // A capital letter marks a component, whose output cannot be seen here, so it gets the benefit
  // of the doubt.
  return isNamed(piece) || /^(?!Picture|CachedNetworkImage|GifRemote)[A-Z]/.test(`${piece.openingElement.name.name}`);
}

test("each button has a name for screen readers", () => {
  const buttons = sources.flatMap(({ file, pieces, textOf }) =>
    pieces.flatMap(([piece]) => {
      const element = piece as Part;
      const isButton = piece.type === "JSXElement" && /^button$/i.test(`${element.openingElement.name.name}`);
      return isButton ? { element, text: `${file}: ${textOf(piece)}` } : [];
    }),
  );
  // Without this, the test would pass on an empty list if the search no longer matched anything.
  expect(buttons.length).toBeGreaterThan(0);
  expect(buttons.filter(({ element }) => !isNamed(element)).map(({ text }) => text)).toEqual([]);
});
