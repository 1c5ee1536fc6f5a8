/*
 * Keeps two descriptions of the service's interface equal to the types in `wire`: the list in
 * contract.txt and the table of optional features in the docs. The old contract.txt is read first,
 * since only it knows which paths and fields had a "+". The types then decide what exists, and the
 * result is compared with both files.
 */
import { readFileSync } from "node:fs";
import { expect, test } from "vitest";
import { parseContractRow } from "../service/server/parseContractRow.ts";
import type { RequestSchema } from "../wire/requestSchema";
import { responseFields } from "./responseFields.ts";

/** Each row: a path and its fields. Request fields begin with "?". A "+" marks what another service may lack. */
const contractBefore = readFileSync("service/server/contract.txt", "utf8").trim().split("\n").map(parseContractRow);

/** The contract according to the types in `wire`. New paths and fields get a "+", known ones are marked as before. */
function contractByTypes() {
  const areas = import.meta.glob<{ questions?: () => RequestSchema }>("../wire/*.ts", { eager: true });
  const requests = Object.values(areas)
    .flatMap(({ questions }) => Object.entries(questions?.() ?? {}))
    .map(([path, fields]) => [path, Object.keys(fields ?? {}).map((name) => `?${name}`)] as const);
  const declared = [...responseFields(), ...requests];

  return [...new Set(declared.map(([path]) => path))].sort().map((path) => {
    // A path that is not in the file gets its "+" from the default. A known path keeps the name it
    // has there, with or without the sign.
    const [name = `+${path}`, ...known] = contractBefore.find(([written]) => written === path || written === `+${path}`) ?? [];
    // A path can be declared twice, for its response and its request, so both sets of fields are
    // merged.
    const fields = new Set(declared.flatMap(([other, fields]) => (other === path ? fields : [])));
    // a "+" also stands for the fields inside; `data` has none, as each response may contain it
    const isNew = (field: string) => !["", "data"].includes(field) && !name.startsWith("+") && !known.includes(field);
    // Marks just the outermost new field: if `pet` and `pet.name` are both new, `pet` alone gets
    // the sign. At the top level the parent is "", which is never new.
    const isMarked = (field: string) => isNew(field) && !isNew(field.slice(0, Math.max(0, field.lastIndexOf("."))));
    // Sorting comes before marking, so a "+" cannot move a field away from its parent. `written`
    // needs children right behind their parent.
    return [name, ...[...fields].sort().map((field) => (isMarked(field) ? `+${field}` : field))];
  });
}

const contract = contractByTypes();

/** Writes a row as `parseContractRow` reads it. */
function written([path = "", ...fields]: string[]): string {
  // `pet`, `pet.age`, `pet.name`, `toy` become `pet{age name} toy`. Behind the last field, the
  // default "" has depth 1, so all open braces are closed.
  const depthOf = (field = "") => field.split(".").length;
  const names = fields.map((field, at) => {
    const deeper = depthOf(fields[at + 1]) - depthOf(field);
    const name = (field.startsWith("+") ? "+" : "") + field.replace(/^\+?(.*\.)?/, "");
    return name + (deeper > 0 ? "{" : `${"}".repeat(-deeper)} `);
  });
  return `${path} ${names.join("")}`.trim();
}

test("contract.txt lists each path and field", async () => {
  const lines = contract.map((row) => `${written(row)}\n`);
  await expect(lines.join("")).toMatchFileSnapshot("../service/server/contract.txt", "`npm run fix` writes it");
});

test("docs/real-service.md lists each path and field that another service may lack", () => {
  const own = contract.flatMap(([path = "", ...fields]) => {
    // Request fields stay out, as "+?" does not match `\w` after the sign.
    const lacking = path.startsWith("+") ? ["+all of it"] : fields.filter((field) => /^\+\w/.test(field));
    return lacking.map((field) => `${path.replace(/^\+|^\w+\.\//, "")} ${field.slice(1)}`);
  });
  const page = readFileSync("docs/real-service.md", "utf8");
  const rows = page.matchAll(/^\| (.*?`\w+\/\w+`.*?) +\| (all of it|(?:`[\w.]+`(?:, )?)+) +\|/gm);
  // A table row with two paths and two fields yields four entries.
  const told = [...rows].flatMap(([, paths = "", fields = ""]) =>
    [...paths.matchAll(/\w+\/\w+/g)].flatMap(([path]) =>
      (fields.match(/all of it|[\w.]+/g) ?? []).map((field) => `${path} ${field}`),
    ),
  );
  const advice =
    'Say under "Optional features" what users miss without it, or remove its + in contract.txt if all services have it';
  expect(own.sort(), advice).toEqual(told.sort());
});
