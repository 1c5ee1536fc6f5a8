import { type Part, partsOf } from "./texts";
import listening from "./texts/echoes.txt?raw";
import bad from "./texts/said/bad.txt?raw";
import good from "./texts/said/good.txt?raw";
import sad from "./texts/said/sad.txt?raw";
import tells from "./texts/said/tells.txt?raw";

/** What people tell, mood by mood. The first part of each answers all that belongs there. */
export const tales = [sad, bad, good, tells].map(partsOf);
const [[, ...griefs], , joys] = tales as [Part[], Part[], Part[], Part[]];

export { griefs, joys };

const [sadness, trouble, joy, daily] = tales.map(([general]) => general) as [Part, Part, Part, Part];

/** They take up what was told. The last one is true of whatever somebody says. */
export const echoes = partsOf(listening);
const [pity, delight, wonder] = echoes as [Part, Part, Part];
export const [interest, anything] = echoes.slice(-2) as [Part, Part];

/** So sure must one be of a mood to share it, and surer to mourn or to laugh. */
const [sure, surer] = [0.7, 0.8];

/** What a listener says when a story is like no other. Whoever may be hurt is never laughed at. */
export function feelingFor([sad = 0, bad = 0, good = 0, odd = 0]: number[]): Part[] {
  if (sad > surer) return [sadness];
  if (sad + bad > sure) return [pity, trouble];
  if (good > sure) return [delight, joy];
  return odd > surer ? [wonder, daily] : [interest, anything];
}
