import { commodityTypes } from "../../../wire/gifts";
import type { Reward } from "../../../wire/rewards";
import { oneOf, toObject } from "../../base/read";

/** One item of a reward or a pack. */
export interface Gifts {
  num: number;
  type: Reward["type"] | undefined;
  name: string;
  /** Path of the picture in the service's storage. */
  image: string;
  /** How much a coupon takes off, in whole cents. */
  off: number;
  /** How long the item lasts, in days. 0: forever. */
  period: number;
}

/** Reads an optional number. Throws for any other type, as the message then has an unknown format and is not shown. */
export function parseRewardInteger(value: unknown): number {
  if (value === undefined) return 0;
  if (!Number.isSafeInteger(value)) throw new TypeError("A reward with a number that is none");
  return value as number;
}

export function parseRewardText(value: unknown): string {
  if (value === undefined) return "";
  if (typeof value !== "string") throw new TypeError("A reward with a text that is none");
  return value;
}

const numberIn = (value: unknown) => Number.parseInt(parseRewardText(value), 10) || 0;

export function readRewardItems(list: unknown): Gifts[] {
  if (!Array.isArray(list)) throw new TypeError("A reward that is no list");
  return list.map((item) => {
    const { num, type, name, image, duction_money, period } = toObject(item);
    return {
      num: parseRewardInteger(num),
      type: oneOf(commodityTypes, parseRewardText(type)),
      name: parseRewardText(name),
      image: parseRewardText(image),
      off: numberIn(duction_money),
      period: numberIn(period),
    };
  });
}
