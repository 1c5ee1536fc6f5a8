import type { Found } from "./partsFor";
import { partsOf } from "./texts";
import texts from "./texts/feelings.txt?raw";

export const feelings = partsOf(texts);
const grief = feelings[0];

const endOf = ({ found }: Found) => found.index + found[0].length;

/** What makes a line worth telling, if anything does: a loss, a bad thing or a good one. Of several the last counts, except a loss. */
export function feelingIn(text: string): Found | undefined {
  const found = feelings.flatMap((part) => {
    if (part.isAnswer) return [];
    const last = part.words && [...text.matchAll(new RegExp(part.words, "gi"))].at(-1);
    return last ? [{ part, found: last as RegExpExecArray }] : [];
  });
  return found.find(({ part }) => part === grief) ?? found.sort((one, other) => endOf(other) - endOf(one))[0];
}

/** `黄了` says that it went wrong, and nothing of what. */
const isLoose = ({ found }: Found) => /^[黄堵死断碎塌糊坏裂]了$/.test(found[0]);

/** Whoever tells of a loss wants to hear nothing about what else he named. */
export const speaksOf = (one: Found, feeling: Found) =>
  one.found.index < endOf(feeling) && feeling.found.index < endOf(one) && !isLoose(one);
