/*
 * Serves pictures of pets, gifts, commodities, skills, games and announcements, built from the
 * emoji of an installed package. Importing it registers the path patterns; most of the drawing
 * functions look up the number from the path in a catalogue and turn the emoji found there into a
 * file name. That file is either returned as it is or embedded by `emojiImage` in an SVG with a
 * background, and sometimes text. Numbers without an entry get a fallback emoji or the first
 * announcement.
 */
import { readFile } from "node:fs/promises";
import { createRequire } from "node:module";
import sharp from "sharp";
import { commodities } from "../areas/bag/commodities";
import { giftCatalog } from "../areas/bag/giftCatalog";
import { chatGames } from "../areas/chat/chatGames";
import { skills } from "../areas/companions/skills";
import { type BannerRecord, banners } from "../areas/discovery/banners";
import { seededRandom } from "../world/seededRandom";
import { emojiFileName } from "./emojiFileName";
import { gradientBackground, gradientColors, registerPicture, svg } from "./registerPicture";

/**
 * Asking the module resolver finds the emoji files wherever the package is installed, without a
 * fixed path to `node_modules`.
 */
const { resolve } = createRequire(import.meta.url);

/** A picture of the emoji set. */
export const readEmojiPicture = (codes: string) => readFile(resolve(`@lobehub/fluent-emoji-3d/assets/${codes}.webp`));

const font = `font-family="PingFang SC, HarmonyOS Sans SC, Noto Sans SC, Noto Sans CJK SC, Microsoft YaHei, sans-serif"`;

/** An emoji within an SVG, `size` wide. */
export async function emojiImage(codes: string, x: number, y: number, size: number) {
  // Shrinking to the drawn size before embedding keeps the SVG small. `resize` accepts only whole
  // pixels, hence the rounding, while the SVG keeps the exact `size`.
  const png = await sharp(await readEmojiPicture(codes))
    .resize(Math.round(size))
    .png()
    .toBuffer();
  return `<image x="${x}" y="${y}" width="${size}" height="${size}" xlink:href="data:image/png;base64,${png.toString("base64")}"/>`;
}

/** An emoji on a light disc, such as a pet that a user shows in place of his face. */
export async function emojiAvatar(codes: string, seed = codes) {
  // The disc and the emoji share the centre of the 500 wide picture: 70 + 360 + 70 = 500. The
  // background depends only on `seed`, so by default the same emoji gets the same colours each
  // time.
  const disc = `<circle cx="250" cy="250" r="205" fill="#fff" opacity=".3"/>`;
  return svg(
    500,
    500,
    gradientBackground(seededRandom(seed).pickFrom(gradientColors.slice(0, 6))) + disc + (await emojiImage(codes, 70, 70, 360)),
  );
}

// The pattern admits only lower-case hex digits and hyphens, so the captured text can name a file
// in the assets folder but no other folder.
registerPicture(/^pet\/([\da-f-]+)\.webp$/, (codes = "") => emojiAvatar(codes));
registerPicture(/^thing\/([\da-f-]+)\.png$/, (codes = "") => readEmojiPicture(codes));

// For gift 12, `12.e.png` shows the `end` emoji if the gift has one. `12.s.png` and `12.png` both
// show `thing`.
registerPicture(/^static\/gift\/(\d+)(?:\.([se]))?\.png$/, async (id, moment) => {
  const { thing: whole = "🎁", end } = giftCatalog.get(Number(id)) ?? {};
  return readEmojiPicture(emojiFileName((moment === "e" && end) || whole));
});

// Only a "piece" is drawn as SVG, with the last character of its name over the emoji. Other types,
// and unknown numbers, return the plain emoji file.
registerPicture(/^static\/commodity\/(\d+)\.png$/, async (cid = "") => {
  const { type, thing: emoji = "🎁", name = "" } = commodities.get(Number(cid)) ?? {};
  if (type !== "piece") return readEmojiPicture(emojiFileName(emoji));
  const letter = `<text x="118" y="168" fill="#fff" font-size="96" font-weight="600" text-anchor="middle" ${font}>${name.at(-1)}</text>`;
  return svg(256, 256, (await emojiImage(emojiFileName(emoji), 0, 0, 256)) + letter);
});

/**
 * Both skill pictures look up their emoji here, so they agree, also on the star for an unknown
 * skill.
 */
const skillThing = (id: string) => emojiFileName(skills.get(Number(id))?.thing ?? "⭐");
/** The skill's emoji without a background. */
registerPicture(/^skill\/(\d+)\.png$/, (id = "") => readEmojiPicture(skillThing(id)));
registerPicture(/^skill\/(\d+)\.webp$/, async (id = "") => {
  const back = gradientBackground(seededRandom(`skill ${id}`).pickFrom(gradientColors), 150, 150);
  return svg(150, 150, back + (await emojiImage(skillThing(id), 30, 30, 90)));
});

/**
 * Keyed by the id in the path. Other games get `gradientColors[1]`.
 */
const tiles: Record<string, (typeof gradientColors)[number]> = { 2: gradientColors[5], 4: gradientColors[3] };

registerPicture(/^(?:duel|game)\/(\d+)\.webp$/, async (id = "") => {
  const back = gradientBackground(tiles[id] ?? gradientColors[1], 225, 225);
  return svg(225, 225, back + (await emojiImage(emojiFileName(chatGames.get(id)?.thing ?? "🎮"), 42, 42, 141)));
});

/** An announcement, as a strip above a list or as a card. */
async function announcement(id: string | undefined, height: number) {
  // An unknown id shows the first announcement. Without any announcements, the result is an empty
  // picture of one pixel, not an error.
  const banner = banners.find((one) => one.id === Number(id)) ?? banners[0];
  if (!banner) return svg(1, 1, "");
  // The first three colours become gradient stops at 0, 0.5 and 1, and the fourth colours the
  // words.
  const [sky, words] = [banner.colors.slice(0, 3), banner.colors[3]];
  const stops = sky.map((color, index) => `<stop offset="${index / 2}" stop-color="${color}"/>`).join("");
  // The content is laid out for a height of 210 and moved to the middle of taller pictures: at 380
  // it moves down by (380 - 210) / 2 = 85.
  return svg(
    1074,
    height,
    `<linearGradient id="sky" x2="1" y2=".25">${stops}</linearGradient><path fill="url(#sky)" d="M0 0h1074v${height}H0z"/>
    <g transform="translate(0 ${(height - 210) / 2})">
    <g fill="#fff"><circle cx="880" cy="92" r="150" opacity=".32"/><circle cx="640" cy="236" r="106" opacity=".22"/></g>
    <g fill="${words}" ${font}><text x="48" y="96" font-size="48" font-weight="600">${banner.title}</text>
    <text x="48" y="156" font-size="33" opacity=".75">${banner.text}</text></g>
    ${await emojiImage(emojiFileName("✨"), 752, 42, 62)}${await emojiImage(emojiFileName(banner.thing), 796, 12, 186)}${await emojiImage(emojiFileName("🎉"), 942, 78, 96)}</g>`,
  );
}

/** An announcement as a badge at the edge of a room. */
registerPicture(/^badge\/(\d+)\.webp$/, async (id) => {
  // Unlike `announcement`, this needs at least one entry in `banners`, because the first one
  // stands in for an unknown id.
  const { colors, thing, title } = banners.find((one) => one.id === Number(id)) ?? (banners[0] as BannerRecord);
  // The colour that `announcement` uses for its words fills the plate here, under white text.
  const words = `<rect x="12" y="146" width="186" height="48" rx="24" fill="${colors[3]}"/><text x="105" y="180" ${font} font-size="29" font-weight="600" text-anchor="middle" fill="#fff">${title}</text>`;
  const shape = `<clipPath id="shape"><rect width="210" height="210" rx="36"/></clipPath>`;
  const back = gradientBackground([colors[0], colors[2]], 210, 210);
  // Only the background is clipped to the rounded shape; the emoji and the words are painted over
  // it.
  return svg(
    210,
    210,
    `${shape}<g clip-path="url(#shape)">${back}</g>${await emojiImage(emojiFileName(thing), 40, 10, 130)}${words}`,
  );
});

registerPicture(/^banner\/(\d+)\.webp$/, (id) => announcement(id, 210));
registerPicture(/^activity\/(\d+)\.webp$/, (id) => announcement(id, 380));
