/*
 * Compares the CSS modules with the code that uses them, and checks their selectors. The first
 * test collects the properties read from each imported style and expects exactly the classes that
 * the style defines. The second reads all the styles below `src` and reports selectors that would
 * apply beyond their own page.
 */
import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path/posix";
import { expect, test } from "vitest";
import { type AstNode, sources } from "./sources.ts";

const nameOf = (piece: unknown) => (piece as AstNode).name as string;

/** The class names in the selectors of a style. */
function classesOf(style: string) {
  const text = readFileSync(style, "utf8").replace(/\/\*.*?\*\//gs, "");
  // A brace must follow before any `;` or `}`, which leaves out values such as `url(a.png);`. From
  // `.card:hover .name { margin: .5em }` this takes `card` and `name`.
  return new Set([...text.matchAll(/\.([a-z]\w*)(?=[^{};]*\{)/gi)].map(([, name]) => name));
}

test("a style has exactly the classes that its views use", () => {
  const named = new Map<string, Set<string>>();
  for (const { file, pieces } of sources)
    for (const [{ type, source, specifiers }] of pieces) {
      const path = type === "ImportDeclaration" ? (source as { value: string }).value : "";
      if (!path.endsWith(".module.css")) continue;
      const css = nameOf((specifiers as { local: AstNode }[])[0]?.local);
      const style = join(file, "..", path);
      const names = pieces.flatMap(([{ object, property }]) => (object && nameOf(object) === css ? [nameOf(property)] : []));
      // Several views may share a style, so their names are added up before the comparison.
      named.set(style, new Set([...(named.get(style) ?? []), ...names]));
    }
  expect(named.size).toBeGreaterThan(0);
  for (const [style, names] of named) expect(names, style).toEqual(classesOf(style));
});

test("each block of a style names a class, so that it does not affect other pages", () => {
  const styles = readdirSync("src", { recursive: true, encoding: "utf8" }).filter((file) => file.endsWith(".module.css"));
  const bare = styles.flatMap((file) => {
    const text = readFileSync(join("src", file.replaceAll("\\", "/")), "utf8").replace(/\/\*.*?\*\//gs, "");
    const blocks = [...text.matchAll(/(?:^|[{};])\s*([^{};@]+?)\s*\{/g)].flatMap(([, names = ""]) =>
      names.split(/,(?![^()]*\))/),
    );
    // `button span` is reported, `button.big` is not. `from` and `to` are steps of keyframes, not
    // elements.
    return blocks.filter((name) => /^\s*(?!body|from|to)[a-z*][^.&#[]*$/.test(name)).map((name) => `${file}: ${name}`);
  });
  expect(styles.length).toBeGreaterThan(0);
  expect(bare).toEqual([]);
});
