/*
 * Renders the drawing tools and turns presses into changes of the sketch's pen. The pen lives in
 * `Sketch`, while the parent holds which tool is open, so this component keeps no state of its
 * own. A choice goes to `sketch.take` and then closes the popup through `onOpen`; the eraser and
 * undo act on the sketch directly and leave an open popup as it is.
 */
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { Picture } from "../../../../../kit/pictures/Picture";
import { R } from "../R";
import css from "./board.module.css";
import { penColors, penWidths, toCss } from "./pens";
import type { Sketch } from "./Sketch";

export type DrawingTool = "pen" | "color";

interface Props {
  sketch: Sketch;
  /** The tool whose choices are open. */
  open: DrawingTool | undefined;
  /**
   * Called without a tool to close the choices.
   */
  onOpen(tool?: DrawingTool): void;
}

/**
 * Matched to `penWidths` by index, so both lists need the same length and order.
 */
const labels = ["room_pen_1", "room_pen_2", "room_pen_3", "room_pen_4"] as const;

/** Pens, colours, the eraser and undo. */
export const ControlBar = observer(function ControlBar({ sketch, open, onOpen }: Props) {
  // Read during render, so the observer renders again when `take` or `reset` replaces the pen.
  const { pen } = sketch;
  const erases = pen.op === "erase";
  // With "pen" open, pressing the pen passes undefined and closes it, while pressing the colour
  // passes "color" and switches over. One value holds the open tool, so two popups can't show
  // together.
  const toggle = (tool: DrawingTool) => () => onOpen(open === tool ? undefined : tool);
  // Returns a click handler. The choice is merged into the pen, so a new width keeps the colour
  // and the eraser setting.
  const take = (choice: Parameters<Sketch["take"]>[0]) => () => {
    sketch.take(choice);
    onOpen();
  };
  return (
    <>
      {open && <button type="button" className={css.aside} aria-hidden tabIndex={-1} onClick={() => onOpen()} />}
      <button
        type="button"
        className={css.tool}
        aria-label={R.string("room_pen")}
        aria-expanded={open === "pen"}
        onClick={toggle("pen")}
      >
        <Picture src={R.imagePath(open === "pen" ? "guess/ic_pen_highlight.png" : "guess/ic_pen.png")} />
      </button>
      {open === "pen" && (
        <Popup arrow={21} pens>
          {penWidths.map((strokeWidth, index) => (
            <button
              key={strokeWidth}
              type="button"
              aria-pressed={strokeWidth === pen.strokeWidth}
              onClick={take({ strokeWidth })}
            >
              <i>
                <b style={{ width: strokeWidth, height: strokeWidth }} />
              </i>
              {R.string(labels[index] ?? "room_pen_1")}
            </button>
          ))}
        </Popup>
      )}
      <button
        type="button"
        className={css.tool}
        aria-label={R.string("room_color")}
        aria-expanded={open === "color"}
        onClick={toggle("color")}
      >
        <Picture src={R.imagePath(open === "color" ? "guess/ic_color_highlight.png" : "guess/ic_color.png")} />
        <i style={{ background: toCss(pen.color) }} />
      </button>
      {open === "color" && (
        <Popup arrow={67}>
          {penColors.map((color) => (
            <button
              key={color}
              type="button"
              aria-label={toCss(color).slice(0, 7)}
              aria-pressed={color === pen.color}
              onClick={take({ color })}
            >
              <i style={{ background: toCss(color) }} />
            </button>
          ))}
        </Popup>
      )}
      <button
        type="button"
        className={css.tool}
        aria-label={R.string("room_eraser")}
        aria-pressed={erases}
        onClick={() => sketch.take({ op: erases ? "draw" : "erase" })}
      >
        <Picture src={R.imagePath(erases ? "guess/ic_eraser_highlight.png" : "guess/ic_eraser.png")} />
      </button>
      <button type="button" className={css.tool} aria-label={R.string("room_undo")} onClick={sketch.undo}>
        <Picture src={R.imagePath("guess/ic_undo.png")} />
      </button>
    </>
  );
});

/**
 * `arrow` is handed to the stylesheet in pixels as `--arrow`. The cast is needed because React's
 * style type doesn't know custom properties. Without `pens`, React leaves out the `data-pens`
 * attribute.
 */
const Popup = ({ arrow, pens, children }: { arrow: number; pens?: boolean; children: ReactNode }) => (
  <div className={css.below}>
    <div className={css.popup} data-pens={pens} style={{ "--arrow": `${arrow}px` } as object}>
      {children}
    </div>
  </div>
);
