import { readdirSync } from "node:fs";
import { resolve } from "node:path";
import { API, type Project, SymbolFlags, type Type } from "typescript/sync";

const within = (name: string, fields: string[]) => [name, ...fields.map((field) => `${name}.${field}`)];

/**
 * Lists the fields of each path's response by their places, such as `data.profile.name`, according to the types in `wire`. The
 * items of a list have the list's own place. "*" stands for every key of a record.
 */
export function responseFields(): [path: string, fields: string[]][] {
  using compiler = new API();
  const files = readdirSync("wire").filter((file) => file.endsWith(".ts"));
  const program = {
    rootFiles: files.map((file) => resolve("wire", file)),
    compilerOptions: compiler.parseConfigFile(resolve("tsconfig.json")).options,
  };
  const [{ checker }] = compiler.createSnapshot({ createPrograms: [program] }).getProjects() as [Project];

  /** Types that were read before. The compiler is another process, so each question takes time. */
  const known = new Map<Type, string[]>();
  function fieldsOf(type: Type): string[] {
    const fields = known.get(type) ?? readFields(type);
    known.set(type, fields);
    return fields;
  }
  function readFields(type: Type): string[] {
    if (type.isUnionType() || type.isIntersectionType()) return type.getTypes().flatMap(fieldsOf);
    if (!type.isObjectType()) return [];
    const items = type.getNumberIndexType() ?? type.getStringIndexType();
    const inside = items ? fieldsOf(items) : [];
    if (checker.isArrayLikeType(type)) return inside;
    const own = type.getProperties().flatMap((field) => within(field.name, fieldsOf(checker.getTypeOfSymbol(field))));
    return inside.length ? [...own, ...within("*", inside)] : own;
  }

  return ["Replies", "ReplyExtras"].flatMap((name) => {
    const declared = checker.resolveName(name, SymbolFlags.Interface, { document: resolve("wire/replies.ts"), position: 0 });
    const paths = declared ? checker.getDeclaredTypeOfSymbol(declared).getProperties() : [];
    return paths.map((path): [string, string[]] => {
      const fields = fieldsOf(checker.getTypeOfSymbol(path));
      return [path.name, name === "Replies" && fields.length ? within("data", fields) : fields];
    });
  });
}
