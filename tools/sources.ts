import { readdirSync, readFileSync } from "node:fs";
import { parseSync } from "vite";

/** A node of a file's syntax tree. */
export interface AstNode {
  type: string;
  start: number;
  end: number;
  [field: string]: unknown;
}

const isPiece = (value: unknown): value is AstNode => typeof value === "object" && value !== null && "type" in value;

export const isFunction = (piece: AstNode | null | undefined) => /Function/.test(piece?.type ?? "");

/** The innermost function among a node's ancestors. */
export const enclosingFunction = (around: AstNode[]) => around.findLast(isFunction);

/** A node and all its descendants, each with its ancestors, from the outermost. */
export function* astNodesIn(piece: AstNode, around: AstNode[] = []): Generator<[AstNode, AstNode[]]> {
  yield [piece, around];
  const inside = [...around, piece];
  for (const value of Object.values(piece).flat()) if (isPiece(value)) yield* astNodesIn(value, inside);
}

/** The parsed files of a folder, without tests and the gallery. */
export const sourcesIn = (folder: string) =>
  readdirSync(folder, { recursive: true, encoding: "utf8" })
    .filter((file) => /\.tsx?$/.test(file) && !/\.test\.|^gallery\W/.test(file))
    .map((name) => {
      const file = `${folder}/${name.replaceAll("\\", "/")}`;
      const source = readFileSync(file, "utf8");
      const pieces = [...astNodesIn(parseSync(file, source).program as unknown as AstNode)];
      const textOf = ({ start, end }: AstNode) => source.slice(start, end);
      return { file, source, pieces, textOf };
    });

/** The files of the client. */
export const sources = sourcesIn("src");
