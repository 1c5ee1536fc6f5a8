const end = "(?=$|[\\s，。！？,.!?了])";
const number = "第?[一两二三四五六七八九十百千万半几\\d]+多?";
const unit =
  "(?:个小时|个月|分钟|公里|[个只根条张把件块斤里次遍盒箱袋杯碗瓶盘头匹辆台部层楼岁米度位粒颗支束份套双页班年天盆篇顿]|(?<=[百千万])(?=[\\s，。！？,.!?了]|$))";
const plain = "[^\\s，。！？,.!?了的没不我你他她它就都才在把被跑考叫问说喝去来]";
/** Quoted words; what something looks like; what was counted, if it ends the phrase: `一根钢丝`, and only `四年` of `四年没谈恋爱`. */
const marvels = [
  /(?<=[“"「])[^”"」]{1,8}(?=[”"」])/g,
  new RegExp(`(?<=变成|成了|(?<!好)像|(?<!好)像个|像一[个只]|[了成]个)(?!一样|是|个)${plain}{2,5}${end}`, "g"),
  new RegExp(`${number}${unit}(?:多块?|钱)?(?:${plain}{1,4}${end})?`, "g"),
];
/** One of something is no news. */
const isPlain = (text: string) => /^第?一[^次]$|^[半几].$|^一个.{0,1}$|^第.个$|一个人/.test(text);

/** What one says again in surprise, if somebody tells of such a thing. */
export const marvelIn = (text: string) =>
  marvels
    .flatMap((marvel) =>
      [...text.matchAll(marvel)]
        .map(([found]) => found.replace(/[啊哈呀呢吧嘛]+$/, ""))
        .filter((found) => !isPlain(found))
        .slice(-1),
    )
    .at(0);
