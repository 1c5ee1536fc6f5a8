import { readdirSync } from "node:fs";
import { resolve } from "node:path";
import { type Checker, SymbolFlags, type Type } from "typescript/sync";
import { readTypes } from "./readTypes.ts";

const within = (name: string, fields: string[]) => [name, ...fields.map((field) => `${name}.${field}`)];

/** Returns a function that lists the fields of a type or of a list's items. "*" is any key of a record. */
function createFieldReader(checker: Checker) {
  const known = new Map<Type, string[]>(); // the compiler is another process, so each question takes time
  function read(type: Type): string[] {
    if (type.isUnionType() || type.isIntersectionType()) return type.getTypes().flatMap(fieldsOf);
    if (!type.isObjectType()) return [];
    const items = type.getNumberIndexType() ?? type.getStringIndexType();
    const inside = items ? fieldsOf(items) : [];
    if (checker.isArrayLikeType(type)) return inside;
    const own = type.getProperties().flatMap((field) => within(field.name, fieldsOf(checker.getTypeOfSymbol(field))));
    return inside.length ? [...own, ...within("*", inside)] : own;
  }
  function fieldsOf(type: Type): string[] {
    const before = known.get(type);
    if (before) return before;
    known.set(type, []); // for a type that contains itself
    const fields = read(type);
    known.set(type, fields);
    return fields;
  }
  return fieldsOf;
}

/** The places of the fields in each path's response, such as `data.profile.name`. */
export function responseFields(): [path: string, fields: string[]][] {
  const files = readdirSync("wire").flatMap((file) => (file.endsWith(".ts") ? `wire/${file}` : []));
  return readTypes(files, (checker) => {
    const fieldsOf = createFieldReader(checker);
    return ["Replies", "ReplyExtras"].flatMap((name) => {
      const declared = checker.resolveName(name, SymbolFlags.Interface, { document: resolve("wire/replies.ts"), position: 0 });
      const paths = declared ? checker.getDeclaredTypeOfSymbol(declared).getProperties() : [];
      return paths.map((path): [string, string[]] => {
        const fields = fieldsOf(checker.getTypeOfSymbol(path));
        return [path.name, name === "Replies" && fields.length ? within("data", fields) : fields];
      });
    });
  });
}
