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
const [pity, delight, wonder, bother, approval, amusement] = echoes as [Part, Part, Part, Part, Part, Part];
export const [interest, anything] = echoes.slice(-2) as [Part, Part];

/** So sure must one be of a mood to share it, surer to mourn or to laugh, and less to pity whoever may be hurt. */
const [likely, sure, surer] = [0.6, 0.7, 0.8];

/** Nothing to laugh at, however it is told. */
export const hurtful =
  /骨折|手术|住院|医院|急诊|[癌伤疼残瘫聋]|去世|没了|离婚|分手|失业|裁|欠|[生得]病|哭(?!笑)|葬|坐牢|流产|抑郁|胸口|心口|药|中毒|割腕|流血|昏|救护车|法院|看守所|派出所|报警|没救|遗物|病历|胰岛素|心慌|焦虑|睡不着|不太好|[不没].{0,2}想说话|差.{1,2}分|落榜|没考上/;

export const isFunny = ({ lines }: Part) => lines.some(({ text }) => /哈哈|嘿嘿/.test(text));

/**
 * What a listener says when a story is like no other: the surer its mood, the more of it. He laughs aloud if one laughs at what is `nearest`
 * to it, and never at somebody who may be hurt.
 */
export function feelingFor(story: string, nearest: Part, [sad = 0, bad = 0, good = 0, odd = 0]: number[]): Part[] {
  const hurts = hurtful.test(story);
  const hard = sad + bad;
  if (sad > surer) return [sadness];
  if (hard > (hurts ? likely : sure)) return [pity, trouble];
  if (good > sure) return [delight, joy];
  if (hurts) return [interest, anything];
  if (odd > surer && isFunny(nearest)) return [wonder, daily];
  if (hard > 0.5) return [bother, anything];
  if (good > likely) return [approval, anything];
  return odd > 0.45 && hard < 0.3 ? [amusement, anything] : [interest, anything];
}
