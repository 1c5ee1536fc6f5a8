import sharp from "sharp";
import { emoteOutcomes } from "../../wire/emotes/emoteOutcomes";
import lines from "../../wire/emotes/pictures.json?raw";
import { emojiFileName } from "./emojiFileName";
import { movingEmote } from "./movingEmote";
import { registerPicture, svg } from "./registerPicture";
import { emojiImage, readEmojiPicture } from "./things";

const things: Record<string, string> = JSON.parse(lines);
const codesFor = (name: string) => emojiFileName(things[name]?.split(" ")[0] ?? "❓");

/** The animated faces, by their names in rooms. "-" stands for those without an animation. */
const moving = "pick cry kiss awkward smill shy catch - mimi angry flower - heart doubt bye".split(" ");

registerPicture(/^static\/qz\/emote\/(emoji|magic)\/(\d*)(\w+)\.png$/, (set = "", number, name) =>
  readEmojiPicture(codesFor(`${set}/${set === "magic" ? number : name}`)),
);

registerPicture(/^static\/qz\/emote\/(yellow|gif)\/(\d+)(?:_(\d))?\.gif$/, (set = "", number = "", result) => {
  if (result !== undefined) return games[number]?.(Number(result)) ?? "";
  const known = set === "yellow" ? moving[Number(number) - 1] : undefined;
  return known && known !== "-" ? movingEmote(`${known}_new`) : dance(codesFor(`${set}/${number}`));
});

const side = 120;
const turned = (art: string, degrees: number, scale = 1) =>
  `<g transform="translate(60 62) rotate(${degrees}) scale(${scale}) translate(-60 -62)">${art}</g>`;

async function film(frames: string[], delay: number[]): Promise<Buffer> {
  const pages = await Promise.all(
    frames.map((art) =>
      sharp(Buffer.from(svg(side, side, art)))
        .png()
        .toBuffer(),
    ),
  );
  return sharp(pages, { join: { animated: true } })
    .webp({ quality: 70, loop: 0, delay })
    .toBuffer();
}

/** An emoji that sways and pulses. */
async function dance(codes: string) {
  const art = await emojiImage(codes, 14, 16, 92);
  const turns = Array.from({ length: 14 }, (_, at) => (at / 14) * 2 * Math.PI);
  return film(
    turns.map((turn) => turned(art, 11 * Math.sin(turn), 1 + 0.07 * Math.cos(2 * turn))),
    turns.map(() => 60),
  );
}

const pips = [[4], [0, 8], [0, 4, 8], [0, 2, 6, 8], [0, 2, 4, 6, 8], [0, 2, 3, 5, 6, 8]];

function die(result: number) {
  const color = result === 0 || result === 3 ? "#F0365A" : "#41287C";
  const dots = pips[result]?.map(
    (at) => `<circle cx="${36 + 24 * (at % 3)}" cy="${38 + 24 * Math.floor(at / 3)}" r="${result ? 8 : 13}" fill="${color}"/>`,
  );
  return `<rect x="16" y="22" width="88" height="88" rx="20" fill="#C9B3E6"/><rect x="16" y="16" width="88" height="88" rx="20" fill="#fff"/>
    <rect x="17" y="17" width="86" height="86" rx="19" fill="none" stroke="#E7DAF7" stroke-width="2"/><g transform="translate(0 -2)">${dots?.join("")}</g>`;
}

/** A fortune stick that rises from its cup, with its text. */
function lot(result: number, height: number) {
  const words = [...(emoteOutcomes["yellow.17.gif"]?.[result] ?? "")].map(
    (word, at) =>
      `<text x="60" y="${30 + at * 16}" font-size="14" font-weight="700" text-anchor="middle" fill="#fff" font-family="PingFang SC, Noto Sans CJK SC, sans-serif">${word}</text>`,
  );
  const others = [40, 50, 70, 80].map((x) => `<rect x="${x - 3}" y="46" width="6" height="40" rx="3" fill="#E9B872"/>`);
  return `${others.join("")}<g transform="translate(0 ${50 - height})"><rect x="49" y="12" width="22" height="52" rx="5" fill="#E0447C"/>${words.join("")}</g>
    <path d="M30 62h60l-5 48a6 6 0 0 1-6 5H41a6 6 0 0 1-6-5z" fill="#B4682E"/><path d="M30 62h60l-1.200 11H31.200z" fill="#8F4B1B"/>`;
}

const shaken = [...Array(9).keys()];

/** How long the result is shown before the animation repeats, in milliseconds. */
const pause = 5000;

const games: Record<string, (result: number) => Promise<Buffer>> = {
  16: (result) =>
    film(
      [...shaken.map((at) => turned(die((result + at * 5 + 1) % 6), at * 47, 0.86)), die(result)],
      [...shaken.map(() => 80), pause],
    ),
  17: (result) =>
    film(
      [...shaken.map((at) => turned(lot(result, 0), at % 2 ? 9 : -9)), lot(result, 18), lot(result, 34), lot(result, 50)],
      [...shaken.map(() => 80), 80, 80, pause],
    ),
  async 18(result) {
    const hand = sharp(await movingEmote(`stone_new_${result}`), { animated: true });
    const { delay = [] } = await hand.metadata();
    return hand.webp({ quality: 70, delay: delay.with(-1, pause) }).toBuffer();
  },
};
