import { expect, test } from "vitest";
import { sources, sourcesIn } from "./sources.ts";

/** The exports that all screens, chat cards or files of `wire` have, so many files share these names. */
const parts = ["open", "read", "place", "questions"];

test.each([
  ["client", sources],
  ["service", sourcesIn("service")],
])("no two files of the %s export a function or a value of the same name", (_, own) => {
  const files = new Map<string, Set<string>>();
  for (const { file, source } of [...own, ...sourcesIn("wire")])
    for (const [, name = ""] of source.matchAll(/^export (?:async )?(?:const|let|function\*?) ([a-z]\w*)/gm))
      files.set(name, new Set(files.get(name)).add(file));
  expect(files.size).toBeGreaterThan(1000);
  expect([...files].filter(([name, { size }]) => size > 1 && !parts.includes(name))).toEqual([]);
});
