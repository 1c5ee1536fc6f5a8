import type { WolfRole } from "../../../../../wire/wolf";

/** A player's statement about his own role or another player's. Both are stored by their seats. */
export interface Claim {
  day: number;
  by: number;
  about: number;
  is: WolfRole | "good";
}

const roleNames: Record<string, WolfRole> = {
  预言家: "seer",
  女巫: "witch",
  猎人: "hunter",
  守卫: "guard",
  平民: "popular",
  村民: "popular",
  狼人: "wolf",
};
const ownRole = /我(?:就|真|才)?是(?:真|一张)?(预言家|女巫|猎人|守卫|平民|村民|狼人)/;
const verdict = /([1-9])号[^\d。！？]{0,4}?(不是狼|是好人|是金水|金水|是狼|查杀)/g;

/** The claims in a message, such as "我是预言家，昨晚验了3号，是狼人". */
export function claimsIn(text: string, by: number, day: number): Claim[] {
  const own = roleNames[ownRole.exec(text)?.[1] ?? ""];
  const others = [...text.matchAll(verdict)].map(([, number, word]): Claim => {
    return { day, by, about: Number(number) - 1, is: word === "是狼" || word === "查杀" ? "wolf" : "good" };
  });
  return [...(own ? [{ day, by, about: by, is: own }] : []), ...others.filter(({ about }) => about !== by)];
}

/** Players who have said different things of the same player. */
export function contradictions(said: readonly Claim[]): { by: number; about: number }[] {
  const found = new Map<string, { by: number; about: number; is: Claim["is"] }>();
  const caught = new Map<number, { by: number; about: number }>();
  for (const { by, about, is } of said) {
    const key = `${by} ${about}`;
    const before = found.get(key);
    if (before && before.is !== is) caught.set(by, { by, about });
    found.set(key, { by, about, is });
  }
  return [...caught.values()];
}
