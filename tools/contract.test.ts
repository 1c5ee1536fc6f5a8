import { readFileSync } from "node:fs";
import { expect, test } from "vitest";
import type { RequestSchema } from "../wire/requestSchema";
import { type AstNode, astNodesIn, sourcesIn } from "./sources.ts";

/** Each row: a path and its fields. Request fields begin with "?". A "+" marks what another service may lack. */
const contract = readFileSync("service/server/contract.txt", "utf8")
  .trim()
  .split("\n")
  .map((line) => line.split(" "));

const nameOf = (piece: unknown) => {
  const { name, value } = piece as AstNode;
  return `${name ?? value}`;
};
const types = sourcesIn("wire")
  .flatMap(({ pieces }) => pieces)
  .flatMap(([piece]) => (/^TS(Interface|TypeAlias)Declaration$/.test(piece.type) ? piece : []));
const typesNamed = (name: string) => types.filter(({ id }) => nameOf(id) === name);

/** The names of a type's fields, including those of all types that it refers to. */
function fieldsOf(type: AstNode, seen = new Set<AstNode>()): string[] {
  if (seen.has(type)) return [];
  seen.add(type);
  return [...astNodesIn(type)].flatMap(([{ type, key, typeName }]) => {
    if (type === "TSPropertySignature") return nameOf(key);
    return type === "TSTypeReference" ? typesNamed(nameOf(typeName)).flatMap((one) => fieldsOf(one, seen)) : [];
  });
}

/** The contract according to the types in `wire`. New paths and fields get a "+", known ones are marked as before. */
function contractByTypes() {
  const answers = ["Replies", "ReplyExtras"]
    .flatMap(typesNamed)
    .flatMap(({ body }) => (body as { body: AstNode[] }).body)
    .flatMap(({ key, typeAnnotation }) => (key ? [[nameOf(key), fieldsOf(typeAnnotation as AstNode)] as const] : []));
  const areas = import.meta.glob<{ questions?: () => RequestSchema }>("../wire/*.ts", { eager: true });
  const questions = Object.values(areas)
    .flatMap(({ questions }) => Object.entries(questions?.() ?? {}))
    .map(([path, fields]) => [path, Object.keys(fields ?? {}).map((name) => `?${name}`)] as const);
  const declared = [...answers, ...questions];

  return [...new Set(declared.map(([path]) => path))].sort().map((path) => {
    const [name = `+${path}`, ...known] = contract.find(([written]) => written === path || written === `+${path}`) ?? [];
    const fields = new Set(declared.flatMap(([other, fields]) => (other === path ? fields : [])));
    const isUnmarked = (field: string) => name.startsWith("+") || known.includes(field);
    return [name, ...[...fields].sort().map((field) => (isUnmarked(field) ? field : `+${field}`))];
  });
}

test("contract.txt lists each path and field", async () => {
  const lines = contractByTypes().map((line) => `${line.join(" ")}\n`);
  await expect(lines.join("")).toMatchFileSnapshot("../service/server/contract.txt", "`npm run fix` writes it");
});

test("docs/real-service.md lists each path and field that another service may lack", () => {
  const own = contractByTypes().flatMap(([path = "", ...fields]) => {
    const lacking = path.startsWith("+") ? ["+all of it"] : fields.filter((field) => /^\+\w/.test(field));
    return lacking.map((field) => `${path.replace(/^\+|^\w+\.\//, "")} ${field.slice(1)}`);
  });
  const page = readFileSync("docs/real-service.md", "utf8");
  const rows = page.matchAll(/^\| (.*?`\w+\/\w+`.*?) +\| (all of it|(?:`\w+`(?:, )?)+) +\|/gm);
  const told = [...rows].flatMap(([, paths = "", fields = ""]) =>
    [...paths.matchAll(/\w+\/\w+/g)].flatMap(([path]) =>
      (fields.match(/all of it|\w+/g) ?? []).map((field) => `${path} ${field}`),
    ),
  );
  const advice =
    'Say under "Optional features" what users miss without it, or remove its + in contract.txt if all services have it';
  expect(own.sort(), advice).toEqual(told.sort());
});
