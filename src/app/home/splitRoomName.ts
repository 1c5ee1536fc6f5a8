/** A word with the spaces and punctuation after it. A name may wrap only after such a part. */
const parts = /[^\s，。、？！：；｜·…～|,?!]*[\s，。、？！：；｜·…～|,?!]*/g;

/** The width of a text in Chinese characters. Two Latin letters are as wide as one of them. */
const widthOf = (text: string) => text.trim().replace(/[ -~]{2}/g, "字").length;

/** Splits a room's name into two lines of similar length, between words. `width`: of the longer one, in characters. */
export function splitRoomName(name: string) {
  const all = name.match(parts) ?? [];
  const ways = all.map((_, at) => {
    const halves = [all.slice(0, at).join(""), all.slice(at).join("")] as const;
    return { halves, width: Math.max(...halves.map(widthOf)) };
  });
  return ways.reduce((best, way) => (way.width < best.width ? way : best), { halves: ["", name], width: widthOf(name) });
}
