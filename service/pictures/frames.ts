import { registerPicture, svg } from "./registerPicture";
import { emojiImage } from "./things";

/** By title: the two colours of the ring, an emoji at its upper right and one at its lower left. */
const frames = [
  ["#C9E7FF", "#7FB8F5", "1f98b", "1f4a7"],
  ["#E3CCFF", "#A56BEE", "1f339", "1f49c"],
  ["#FFC4DA", "#FF9FBC", "1f338", "1f338"],
  ["#FFE2A6", "#F5A63B", "2b50", "1f31f"],
  ["#FFF0B8", "#F0B429", "1f451", "1f48e"],
] as const;

/** Frames from the bag: a butterfly, blossoms, and the prizes of a week's ranking. */
const headers: Record<string, readonly [string, string, string, string]> = {
  61: ["#CFE0FF", "#6F8DF0", "1f98b", "1f98b"],
  62: ["#FFE0EC", "#FF8FB4", "1f338", "1f33a"],
  63: frames[4],
  64: frames[0],
  65: frames[2],
};

async function framed([from, to, high, low]: readonly [string, string, string, string], face = "") {
  const ring = `<linearGradient id="ring" x2=".5" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>
    <circle cx="140" cy="140" r="125" fill="none" stroke="#fff" stroke-opacity=".85" stroke-width="14"/>
    <circle cx="140" cy="140" r="125" fill="none" stroke="url(#ring)" stroke-width="9"/>`;
  return face + ring + (await emojiImage(high, 196, 14, 74)) + (await emojiImage(low, 8, 186, 80));
}

/** The frame around a user's picture. Extends beyond each edge by a twelfth of the picture's width. */
registerPicture(/^static\/(?:effect|head)\/(title|header)_(\d+)\.png$/, async (kind = "", number = "") => {
  const worn = kind === "title" ? frames[Number(number) - 1] : headers[number];
  return svg(280, 280, await framed(worn ?? frames[0]));
});

/** The badges of the titles: the two colours of the disc, and that of the crown. */
const signs = [
  ["#5FB4EA", "#2F72C6", "#fff"],
  ["#A98BFF", "#6A42D0", "#fff"],
  ["#FF86AE", "#C2346A", "#fff"],
  ["#FFB25E", "#C25010", "#fff"],
  ["#FFE9A8", "#F2B632", "#5E3400"],
] as const;

/** A badge, 280 wide, whose disc has this radius. */
function sign(level: number, radius: number) {
  const [from, to, crown] = signs[level - 1] ?? signs[0];
  return `<linearGradient id="sign" x2=".4" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>
    <circle cx="140" cy="140" r="${radius}" fill="url(#sign)"/>
    <path transform="translate(140 140) scale(${radius / 12}) translate(-6 -4.4)" fill="${crown}" d="M1.2 8.3.1 2.2q-.1-.7.6-.4l2.8 1.5L5.5.4q.5-.6 1 0l2 2.9 2.8-1.5q.7-.3.6.4l-1.1 6.1q-.1.5-.6.5H1.8q-.5 0-.6-.5z"/>`;
}

/** A badge in its frame; grey after the title has ended. */
registerPicture(/^static\/home\/home_card_([0-4])(_disabled)?\.png$/, async (index = "", ended) => {
  const level = Number(index) + 1;
  const art = await framed(frames[level - 1] ?? frames[0], sign(level, 114));
  const grey = `<filter id="grey"><feColorMatrix type="saturate" values="0"/></filter><g filter="url(#grey)" opacity=".6">${art}</g>`;
  return svg(280, 280, ended ? grey : art);
});

/** The badge alone, for cards that grant the title. */
registerPicture(/^static\/title\/([1-5])\.png$/, (level = "") => svg(280, 280, sign(Number(level), 120)));
