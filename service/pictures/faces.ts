import { createAvatar } from "@dicebear/core";
import * as lorelei from "@dicebear/lorelei";
import { seededRandom } from "../world/seededRandom";
import { drawLandscape } from "./places";
import { gradientBackground, gradientColors, registerPicture, svg } from "./registerPicture";
import { emojiAvatar } from "./things";

const some = (numbers: string, word = "variant") => numbers.split(" ").map((number) => word + number) as never[];

const hair = {
  f: some("10 13 14 15 16 17 18 19 23 24 26 29 30 31 32 35 38 40 41 42 45 46 48"),
  m: some("02 03 04 05 06 07 08 09 11 12 20 22 43"),
};
const shirts = ["#FFFFFF", "#FFF3E4", "#FF5C7F", "#FFC93C", "#5B8DEF", "#2B2333", "#7FD1AE", "#B98CF2"];
const pets = "1f431 1f436 1f430 1f43c 1f428 1f98a 1f43b 1f427 1f984 1f438 1f981 1f425".split(" ");

/** A drawn person, 530 wide, without a background. */
export function figure(uid: string, sex: "f" | "m", { pickFrom } = seededRandom(uid)) {
  const art = createAvatar(lorelei, {
    seed: uid,
    hair: hair[sex],
    eyebrows: some("02 05 07 09"),
    nose: some("01 02 03 04"),
    eyes: some("02 04 06 08 10 14 15 17 18 19 20 21 22 23 24"),
    mouth: some("01 02 03 04 05 06 09 10 13 14 18", "happy"),
    beardProbability: 0,
    frecklesProbability: 0,
    glassesProbability: 14,
    hairAccessoriesProbability: sex === "f" ? 12 : 0,
    skinColor: ["fff0e8", "ffe9de", "fde0d0"],
    hairColor: ["2b2333", "2b2333", "3a2a2a", "3a2a2a", "2f2a3f", "5a3b30", "6e4636", "8b5cc7", "e0809f"],
    mouthColor: ["d0486a"],
    noseColor: ["c98a78"],
    hairAccessoriesColor: ["ff4981"],
  })
    .toString()
    .replace(/<metadata.*?<\/metadata>/s, "")
    .replace(/#000\b|#000000|black/g, "#2B2333");
  const cheeks = `<g fill="#FF7F9B" opacity=".26"><ellipse cx="452" cy="592" rx="44" ry="26"/><ellipse cx="690" cy="588" rx="34" ry="26"/></g>`;
  const shirt = `<path fill="${pickFrom(shirts)}" d="M130 1000C150 850 250 815 345 800C400 900 585 905 650 800C760 815 850 850 870 1000Z"/>`;
  return `<g transform="translate(-42 4) scale(.54)"><svg width="980" height="980">${art}</svg>${cheeks}${shirt}</g>`;
}

function face(uid: string, sex: "f" | "m") {
  const luck = seededRandom(uid);
  const person = figure(uid, sex, luck);
  return svg(500, 500, gradientBackground(luck.pickFrom(gradientColors)) + person);
}

/** A drawn face. Seven of ten avatars (below) show one, two a pet and one a landscape. */
registerPicture(/^face\/([fm])(\d+)\.webp$/, (sex, uid = "") => face(uid, sex as "f" | "m"));

registerPicture(/^avatar\/([fm])(\d+)\.webp$/, (sex, uid = "") => {
  const { int, pickFrom } = seededRandom(`shown ${uid}`);
  const kind = int(0, 10);
  if (kind === 0) return drawLandscape(uid, 500, 500);
  return kind < 3 ? emojiAvatar(pickFrom(pets), uid) : face(uid, sex as "f" | "m");
});

/** Photos of a person's life: landscapes, half of them with the person. */
registerPicture(/^life\/([fm])(\d+)-(\d)\.webp$/, (sex, uid = "", at) => {
  const behind = drawLandscape(`${uid}${at}`, 750, 750);
  if (Number(at) % 2) return behind;
  return svg(750, 750, `${behind}<g transform="translate(97 195) scale(1.11)">${figure(uid, sex as "f" | "m")}</g>`);
});
