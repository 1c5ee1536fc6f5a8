/*
 * Checks the app's texts and pictures against the parsed code in `sources`, without running the
 * app. The text tables are collected once, when the module loads, and the tests then compare them
 * with the names and the arguments found in the code. Pictures are read from disk instead,
 * relative to the working directory. Each test gathers its offenders in a list and expects it to
 * be empty, so that a failure names them.
 */
import { readdirSync, readFileSync } from "node:fs";
import { dirname } from "node:path/posix";
import { expect, test } from "vitest";
import { type AstNode, sources } from "./sources.ts";

type Property = AstNode & { key: AstNode; value: AstNode };

const nameOf = (key: AstNode) => `${key.value ?? key.name}`;

/** All texts of the features' `R` tables. */
const texts = sources.flatMap(({ file, pieces }) =>
  pieces.flatMap(([piece, around]) => {
    // `around` ends with the direct holder, so this finds `new X({ strings: {…} })`: the object
    // comes last and the `new` before it.
    const isTable =
      piece.type === "Property" && nameOf(piece.key as AstNode) === "strings" && around.at(-2)?.type === "NewExpression";
    if (!isTable) return [];
    const { properties } = piece.value as { properties?: Property[] };
    return (properties ?? []).flatMap(({ type, key, value }) =>
      type === "Property" ? [{ file, key: nameOf(key), text: `${value.value}` }] : [],
    );
  }),
);

/** Returns a check whether a key is used in the files below a folder, also as a template like `storage_${loss}`. */
function wordsBelow(folder: string) {
  const words = new Set<unknown>();
  const made = new Set<string>();
  for (const { pieces } of sources.filter(({ file }) => file.startsWith(`${folder}/`)))
    for (const [{ type, value, quasis }] of pieces) {
      if (type === "Literal") words.add(value);
      const parts = type === "TemplateLiteral" ? (quasis as { value: { raw: string } }[]).map(({ value }) => value.raw) : [];
      // `storage_${loss}` has the parts "storage_" and "", which become `storage_\w+` and accept
      // "storage_full". Templates with at most two fixed characters are left out: `${name}` alone
      // would become `\w+` and make nearly any key look used.
      if (parts.join("").length > 2 && parts.every((part) => /^[\w./]*$/.test(part)))
        made.add(parts.map((part) => part.replace(".", "\\.")).join("\\w+"));
    }
  const isMade = new RegExp(`^(${[...made].join("|")})$`);
  return (word: string) => words.has(word) || isMade.test(word);
}

test("each text is used somewhere", () => {
  const isSaid = wordsBelow("src");
  // If the tables were no longer recognised, the list below would be empty too, and the test would
  // pass without checking anything.
  expect(texts.length).toBeGreaterThan(0);
  expect(texts.filter(({ key }) => !isSaid(key))).toEqual([]);
});

test("each picture is used by its own feature, or by any if it belongs to the base", () => {
  const tables = readdirSync("src", { recursive: true, encoding: "utf8" })
    .map((file) => `src/${file.replaceAll("\\", "/")}`)
    .filter((file) => /^src\/(?!gallery).*\/pictures\.json$/.test(file));
  const unseen = tables.flatMap((file) => {
    const isNamed = wordsBelow(file.startsWith("src/base/") ? "src" : dirname(file));
    return Object.keys(JSON.parse(readFileSync(file, "utf8"))).flatMap((name) => (isNamed(name) ? [] : [`${file}: ${name}`]));
  });
  expect(tables.length).toBeGreaterThan(0);
  expect(unseen).toEqual([]);
});

test("a text gets as many arguments as it has placeholders", () => {
  // The highest digit counts, not the number of places: "%2 of %1, %2" needs two arguments, and a
  // text without places needs none.
  const placesIn = (text: string) => Math.max(0, ...[...text.matchAll(/%(\d)/g)].map(([, digit]) => Number(digit)));
  const wrong = sources.flatMap(({ file, pieces, textOf }) =>
    pieces.flatMap(([piece]) => {
      if (piece.type !== "CallExpression" || textOf(piece.callee as AstNode) !== "R.string") return [];
      const [key, ...given] = piece.arguments as AstNode[];
      // "src/features/chat/List.tsx" gives "src/features/chat", so a key is looked up among the
      // texts of its own feature.
      const feature = file.split("/", 3).join("/");
      const meant = texts.filter((one) => one.key === key?.value && one.file.startsWith(feature));
      const fits =
        given.some(({ type }) => type === "SpreadElement") || meant.some(({ text }) => placesIn(text) === given.length);
      // One fitting text is enough where a key has several. A spread cannot be counted, and a
      // computed key has no text to compare with.
      return fits || !meant.length ? [] : [`${file}: ${textOf(piece)}`];
    }),
  );
  expect(wrong).toEqual([]);
});

test("texts for users are defined in an R", () => {
  const isShown = ({ type, callee }: AstNode, textOf: (piece: AstNode) => string) =>
    type.startsWith("JSX") || (type === "CallExpression" && textOf(callee as AstNode).endsWith(".show"));
  const bare = sources
    .filter(({ file }) => /^src\/(app|features|kit)\//.test(file))
    .flatMap(({ file, pieces, textOf }) =>
      pieces.flatMap(([{ value }, around]) => {
        const [holder] = around.slice(-1);
        // Only the direct holder is looked at: a string in a condition inside JSX is not reported.
        const isBare = typeof value === "string" && /\p{Script=Han}/u.test(value) && holder && isShown(holder, textOf);
        return isBare ? [`${file}: ${value.trim()}`] : [];
      }),
    );
  expect(bare).toEqual([]);
});
