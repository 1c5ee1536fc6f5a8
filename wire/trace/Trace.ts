/** A drawing. All lengths are in points of the board on which it was drawn. */
export interface Trace {
  /** The board's size. Without it the drawing is not scaled to the place where it is shown. */
  size?: { width: number; height: number } | undefined;
  /** Later segments cover earlier ones. */
  segments?: Segment[] | undefined;
}

/** A stroke, from the touch until the pen is lifted. */
export interface Segment {
  op: "draw" | "erase";
  strokeWidth: number;
  /** ARGB, in 32 bits. */
  color: number;
  points: Point[];
}

export interface Point {
  /** A new line begins here: at the touch, and where the pen comes back onto the board. */
  start: boolean;
  x: number;
  y: number;
}
