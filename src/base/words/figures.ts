import type { RoomType } from "../../../wire/room";
import { Util } from "../phone/Util";

/** "6.00元" */
export const priceText = (cents: number) => (cents / 100).toFixed(2) + Util.coin;

/** What a coupon is worth: from one coin on without the rest. */
export const couponCoins = (cents: number) => (cents >= 100 ? Math.trunc(cents / 100) : cents / 100 || "0.0");

/** From the highest level down: on a dark ground, and on a light one. */
const vipColors: [level: number, dark: string, light: string][] = [
  [61, "#e8f73f", "#ffc825"],
  [41, "#ffc73a", "#ff9f52"],
  [31, "#ffa364", "#ff7878"],
  [21, "#ff7add", "#ff5fd6"],
  [16, "#b589ff", "#ab79fe"],
  [11, "#7d91ff", "#7489ff"],
  [6, "#17c6f0", "#0bc1ed"],
  [1, "#53db70", "#11cc5d"],
  [Number.NEGATIVE_INFINITY, "#ffffff", "#6666ff66"],
];

/** The colour of a name with this VIP level. */
export function getVipColor(level: number | undefined, dark = true): string {
  const [, onDark, onLight] = vipColors.find(([from]) => level !== undefined && level >= from) ?? [];
  return (dark ? onDark : onLight) ?? "#ffffff";
}

/** "123·456·789" */
export const uidToString = (uid: string | number) => `${uid}`.match(/.{1,3}/g)?.join("·") ?? "";

/** What is added to a room's online count by its kind: up to 4, up to 100, and above. */
const crowds: { [Type in RoomType]?: [few: number, some: number, many: number] } = {
  normal: [0, 73, 516],
  joy: [0, 36, 258],
  cp: [0, 36, 258],
  "cp-love": [0, 36, 258],
  radio: [200, 200, 819],
  "radio-defend": [200, 200, 819],
};

/** The online count that a room shows. */
export function getRoundOnline(onlineNum: number, real: number, types: RoomType | undefined): number {
  const [few, some, many] = (types && crowds[types]) ?? [0, 0, 0];
  return onlineNum + (onlineNum <= 4 ? few : onlineNum <= 100 ? some : many) + Math.trunc(real / 2000);
}

/** A typed amount in whole cents, if it lies between these two. */
export function centsOf(text: string, least: number, most: number): number | undefined {
  const [, yuan, cents = ""] = /^(\d{1,12})(?:\.(\d{0,2}))?$/.exec(text.trim()) ?? [];
  const sum = Number(yuan) * 100 + Number(cents.padEnd(2, "0"));
  return sum >= least && sum <= most ? sum : undefined;
}
