import { observable, runInAction } from "mobx";

/** Where the window was dropped, for as long as the app runs. Styles keep it inside the screen. */
export const floatingWindowPosition = observable({ left: Number.NaN, top: Number.NaN, held: false });

/** How far a finger moves before it drags, in pixels. */
const slop = 3;

interface Finger {
  clientX: number;
  clientY: number;
}

/** A finger's touch on the small window. `left` and `top`: the window's position when it began. */
export class Drag {
  /** Whether the finger is too far from its start for a tap. */
  moved = false;

  constructor(
    readonly start: Finger,
    readonly left: number,
    readonly top: number,
  ) {}

  move({ clientX, clientY }: Finger) {
    const [x, y] = [clientX - this.start.clientX, clientY - this.start.clientY];
    this.moved = Math.hypot(x, y) > slop;
    if (!this.moved && !floatingWindowPosition.held) return;
    runInAction(() => Object.assign(floatingWindowPosition, { left: this.left + x, top: this.top + y, held: true }));
  }

  /** Whether the window was dragged and is back where it was. */
  get isBack() {
    return floatingWindowPosition.held && !this.moved;
  }

  end() {
    runInAction(() => (floatingWindowPosition.held = false));
  }
}
