import { element } from "./element";

/** Confetti for the winner. */
export function celebrate() {
  const colors = ["#ff4981", "#92cfff", "#ffa844", "#c77dff", "#ff9fbc"];
  for (let index = 0; index < 22; index++) {
    const piece = element("i", "confetti");
    const part = (from: number, to: number) => from + Math.random() * (to - from);
    piece.style.cssText = `left:${part(2, 96)}%;background:${colors[index % colors.length]};--turn:${part(-500, 500)}deg;--drift:${part(-50, 50)}px;animation-duration:${part(1.6, 3)}s;animation-delay:${part(0, 0.5)}s;border-radius:${index % 3 ? 2 : 9}px`;
    piece.onanimationend = () => piece.remove();
    document.body.append(piece);
  }
}
