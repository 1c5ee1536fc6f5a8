import { drawing, svg } from "./drawing";
import { placed } from "./things";

/** By title: the ring's colours, a thing at its upper right and one at its lower left. */
const frames = [
  ["#FFC4DA", "#FF9FBC", "1f338", "1f338"],
  ["#C9E7FF", "#7FB8F5", "1f98b", "1f4a7"],
  ["#E3CCFF", "#A56BEE", "1f339", "1f49c"],
  ["#FFE2A6", "#F5A63B", "2b50", "1f31f"],
  ["#FFF0B8", "#F0B429", "1f451", "1f48e"],
] as const;

/** What hangs in a bag to be worn: a butterfly, blossoms, and what the stars of a week win. */
const headers: Record<string, readonly [string, string, string, string]> = {
  61: ["#CFE0FF", "#6F8DF0", "1f98b", "1f98b"],
  62: ["#FFE0EC", "#FF8FB4", "1f338", "1f33a"],
  63: frames[4],
  64: frames[1],
  65: frames[0],
};

/** What people wear round their picture: it reaches a twelfth beyond it. */
drawing(/^static\/(?:effect|head)\/(title|header)_(\d+)\.png$/, async (kind = "", number = "") => {
  const worn = kind === "title" ? frames[Number(number) - 1] : headers[number];
  const [from, to, high, low] = worn ?? frames[0];
  const ring = `<linearGradient id="ring" x2=".5" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>
    <circle cx="140" cy="140" r="125" fill="none" stroke="#fff" stroke-opacity=".85" stroke-width="14"/>
    <circle cx="140" cy="140" r="125" fill="none" stroke="url(#ring)" stroke-width="9"/>`;
  return svg(280, 280, ring + (await placed(high, 196, 14, 74)) + (await placed(low, 8, 186, 80)));
});
