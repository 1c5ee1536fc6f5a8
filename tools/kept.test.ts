import { readFileSync } from "node:fs";
import { expect, test } from "vitest";
import { type Piece, sources } from "./sources.ts";

const hint = `Whatever phones keep stands in src/kept.txt: add what is new.
What stands under a setting's old name is lost: read it on. A wish's old name stays beside the new one (\`formerly\`), or what got
lost before an update is paid twice after it.`;

/** The text of a name. Values that are inserted into a template appear as "{}". */
function nameIn({ type, value, quasis }: Piece): string {
  if (type !== "TemplateLiteral") return `${value}`;
  return (quasis as { value: { raw: string } }[]).map(({ value }) => value.raw).join("{}");
}

test("data stored on phones can still be read after an update", () => {
  const kept = sources.flatMap(({ pieces, textOf }) =>
    pieces.flatMap(([piece]) => {
      if (piece.type === "CallExpression" && textOf(piece.callee as Piece) === "setting")
        return `setting ${nameIn((piece.arguments as [Piece])[0])}`;
      if (piece.type === "TaggedTemplateExpression" && textOf(piece.tag as Piece) === "requestName")
        return `wish ${nameIn(piece.quasi as Piece)}`;
      return [];
    }),
  );
  expect([...new Set(kept)].sort(), hint).toEqual(readFileSync("src/kept.txt", "utf8").trimEnd().split("\n"));
});
