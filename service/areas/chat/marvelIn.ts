const end = "(?=$|[\\s，。！？,.!?了])";
const word = "[^\\s，。！？,.!?了的没不我你他她它就都才在把被跑考叫问说喝去来还给]";
const number = "(?<![前这那每后上下])第?[一两二三四五六七八九十百千万半几\\d]+多?";
const measure = "(?:个小时|个月|分钟|公里|[块斤次遍岁米度年天]|(?<=[百千万])(?=[\\s，。！？,.!?了]|$))";
const piece = "[个只根条张把件里盒箱袋杯碗瓶盘头匹辆台部层楼位粒颗支束份套双页班盆篇顿]";

/** Quoted words; what something looks like; how much there was, or how many: `一根钢丝`, and only `四年` of `四年没谈恋爱`. */
const marvels = [
  /(?<=[“"「])[^”"」]{1,8}(?=[”"」])/g,
  new RegExp(
    `(?<=变成|成了|(?<![好头录图偶摄我己])像(?:个|一[个只])?|成个|[剪烫染画]了个)(?!一样|是|个|有|头发)${word}{2,5}${end}`,
    "g",
  ),
  new RegExp(`${number}(?:${measure}(?:多块?|钱)?(?:${word}{1,4}${end})?|${piece}${word}{0,4}${end})`, "g"),
];

/** One or two of something are no news. */
const isPlain = (text: string) => /^一.$|^[一两][个部只条张把件里次天块杯碗瓶本场]|^第一|^[半几].$|^第.个$|个人/.test(text);

/** What one says again in surprise, if somebody tells of such a thing. */
export function marvelIn(text: string): string | undefined {
  for (const marvel of marvels) {
    const found = [...text.matchAll(marvel)].map(([own]) => own.replace(/[啊哈呀呢吧嘛]+$/, "")).findLast((own) => !isPlain(own));
    if (found) return found;
  }
  return undefined;
}
