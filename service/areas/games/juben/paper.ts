import { emojiFileName } from "../../../pictures/emojiFileName";
import { svg } from "../../../pictures/registerPicture";
import { emojiImage } from "../../../pictures/things";
import type { Clue } from "./script";

const [width, height] = [344, 172];
const perLine = 14;
/** Characters that never begin a line. Those in `opening` never end one. */
const tied = "，。：；！？、”）」";
const opening = "“（「";

/** Breaks Chinese text into lines, which may end anywhere but around punctuation. */
export function linesOf(text: string, length = perLine): string[] {
  const lines = [""];
  for (const char of text) {
    const line = lines.at(-1) as string;
    if (line.length < length || (tied.includes(char) && line.length < length + 2)) lines[lines.length - 1] = line + char;
    else if (opening.includes(line.at(-1) as string)) lines.splice(-1, 1, line.slice(0, -1), line.at(-1) + char);
    else lines.push(char);
  }
  return lines;
}

const escaped = (text: string) => text.replace(/[<&]/g, (char) => `&#${char.charCodeAt(0)};`);

/** Draws a clue on a sheet of paper, as an SVG. The text uses the fonts of the phone that shows it. */
export async function paperFor({ thing, name, text }: Clue) {
  const lines = linesOf(text);
  const top = (height - 30 - lines.length * 21) / 2 + 19;
  const written = lines.map((line, index) => `<text x="116" y="${top + 29 + index * 21}" font-size="14">${escaped(line)}</text>`);
  return svg(
    width,
    height,
    `<linearGradient id="p" x2=".3" y2="1"><stop stop-color="#FFF9EC"/><stop offset="1" stop-color="#F6E6C8"/></linearGradient>
    <radialGradient id="g"><stop stop-color="#FFC98A" stop-opacity=".75"/><stop offset="1" stop-color="#FFC98A" stop-opacity="0"/></radialGradient>
    <path fill="url(#p)" d="M0 0h${width}v${height}H0z"/><circle cx="62" cy="86" r="60" fill="url(#g)"/>
    <ellipse cx="62" cy="128" rx="30" ry="5" fill="#3B2342" opacity=".16"/><g transform="translate(24 46) scale(.25)">${await emojiImage(emojiFileName(thing), 0, 0, 304)}</g>
    <g fill="#3B2342" font-family="PingFang SC, HarmonyOS Sans SC, MiSans, Noto Sans SC, Noto Sans CJK SC, sans-serif">
    <text x="116" y="${top}" font-size="16" font-weight="600">${escaped(name)}</text><g opacity=".86">${written.join("")}</g></g>`,
  );
}
