/** A drawing. All lengths are points of the board that it was drawn on. */
export interface Trace {
  /** Of that board. Without it a drawing keeps its size wherever it is shown. */
  size?: { width: number; height: number } | undefined;
  /** Later ones lie over earlier ones. */
  segments?: Segment[] | undefined;
}

/** What the pen drew from its touch until it was lifted. */
export interface Segment {
  op: "draw" | "erase";
  strokeWidth: number;
  /** Alpha, red, green and blue, in 32 bits. */
  color: number;
  points: Point[];
}

export interface Point {
  /** A line begins here: at the touch, and where the pen came back onto the board. */
  start: boolean;
  x: number;
  y: number;
}
