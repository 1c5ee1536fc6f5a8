import { expect, test } from "vitest";
import { Painter } from "./Painter";

test("however long a line is, it is painted in short pieces that hang together", () => {
  const pieces: string[][] = [];
  const note = (...act: unknown[]) => void pieces.at(-1)?.push(act.join(" "));
  const context = {
    setTransform() {},
    beginPath: () => void pieces.push([]),
    moveTo: (x: number, y: number) => note(x, y),
    lineTo: note,
    quadraticCurveTo: (_x: number, _y: number, x: number, y: number) => note(x, y),
    stroke() {},
  };
  const canvas = { width: 100, height: 100, getContext: () => context } as unknown as HTMLCanvasElement;
  const points = Array.from({ length: 1000 }, (_, at) => ({ start: !at, x: at, y: at % 9 }));
  new Painter(canvas).stroke({ op: "draw", strokeWidth: 4, color: 0, points }, { width: 100, height: 100 });
  expect(Math.max(...pieces.map(({ length }) => length))).toBeLessThan(30);
  for (const [at, piece] of pieces.slice(1).entries()) expect(piece[0]).toBe(pieces[at]?.at(-1));
  expect(pieces.at(-1)?.at(-1)).toBe("999 0");
});
