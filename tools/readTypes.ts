import { resolve } from "node:path";
import { API, type Checker, type Project } from "typescript/sync";

/** Lets the compiler read some files and all installed types, and calls `read` to look into them. */
export function readTypes<Result>(files: string[], read: (checker: Checker) => Result): Result {
  using compiler = new API();
  const { options } = compiler.parseConfigFile(resolve("tsconfig.json"));
  const program = { rootFiles: files.map((file) => resolve(file)), compilerOptions: options };
  const [{ checker }] = compiler.createSnapshot({ createPrograms: [program] }).getProjects() as [Project];
  return read(checker);
}
