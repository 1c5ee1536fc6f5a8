import { seededRandom } from "../world/seededRandom";
import { svg } from "./registerPicture";

const side = 400;

export const pin = `<g transform="translate(-24 -62)"><ellipse cx="24" cy="62" rx="15" ry="5" fill="#41287C" opacity=".2"/>
  <path fill="#9956D4" d="M24 0a24 24 0 0 1 24 24c0 17-17 28-24 38C17 52 0 41 0 24A24 24 0 0 1 24 0z"/><circle cx="24" cy="24" r="9" fill="#fff"/></g>`;

/** A map with streets, parks and water, always the same for the same place. */
export function mapOf(longitude: number, latitude: number): string {
  const { int, pickFrom } = seededRandom(`${longitude.toFixed(3)} ${latitude.toFixed(3)}`);
  const streets = (count: number) =>
    Array.from({ length: count }, (_, at) => -150 + (at * 700) / count + int(-18, 18)).map((x) => ({
      x,
      wide: pickFrom([8, 10, 16]),
    }));
  const [down, across] = [streets(7), streets(6)];
  const blocks = Array.from({ length: 14 }, () => {
    const [x, y] = [pickFrom(down).x + 16, pickFrom(across).x + 16];
    const fill = pickFrom(["#E2E4EE", "#E2E4EE", "#E2E4EE", "#D3ECD9"]);
    return `<rect x="${x}" y="${y}" width="${int(40, 74)}" height="${int(40, 84)}" rx="4" fill="${fill}"/>`;
  });
  const lines = [
    ...down.map(({ x, wide }) => `<path stroke-width="${wide}" d="M${x} -200V600"/>`),
    ...across.map(({ x, wide }) => `<path stroke-width="${wide}" d="M-200 ${x}H600"/>`),
  ];
  const main = across[3]?.x ?? 200;
  return svg(
    side,
    side,
    `<path fill="#EEF0F4" d="M0 0h${side}v${side}H0z"/><g transform="rotate(${int(-20, 20)} 200 200)">${blocks.join("")}
    <g fill="none" stroke="#fff">${lines.join("")}</g><path fill="none" stroke="#FFDDA1" stroke-width="15" d="M-200 ${main}H600"/></g>
    <circle cx="${pickFrom([0, side])}" cy="${side + 20}" r="${int(70, 130)}" fill="#CBE6FA"/>
    <g transform="translate(${side / 2} ${side / 2 + 20}) scale(1.2)">${pin}</g>`,
  );
}
