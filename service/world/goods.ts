import { kept } from "./kept";
import { Refusal } from "./Refusal";

/** What can be given, worn, ridden or opened. All share one row of ids, as their pictures do. */
export interface Good {
  id: number;
  kind: "gift" | "mounts" | "box" | "key";
  name: string;
  /** The thing that its picture shows. */
  thing: string;
  /** In whole cents. */
  price: number;
}

const list: Record<Good["kind"], string> = {
  gift: `1 🌹 玫瑰 100|2 🍭 棒棒糖 100|3 🧋 奶茶 600|4 👏 掌声 200|5 💗 小心心 100|6 🍦 冰淇淋 520|7 🧸 小熊 1880|8 🎂 生日蛋糕 5200
    9 💐 花束 3300|10 💋 么么哒 990|11 👑 皇冠 18800|12 💍 钻戒 52000|13 🎤 金话筒 6600|14 🎆 烟花 9900|15 🏎️ 跑车 88800
    16 🚀 火箭 131400|17 🏰 城堡 334400|18 🌟 幸运星 1000|19 🎈 气球 300|20 🍉 西瓜 200`,
  mounts: "101 🦄 独角兽 19900|102 🛸 飞碟 29900|103 🐉 神龙 66600|104 🛵 小绵羊 6600",
  box: "201 🎁 惊喜礼盒 1000|202 💎 钻石宝箱 6600",
  key: "211 🗝️ 礼盒钥匙 1000|212 🔑 宝箱钥匙 6600",
};

export const goods = new Map(
  Object.entries(list).flatMap(([kind, text]) =>
    text.split(/\||\n\s*/).map((line) => {
      const [id, thing = "", name = "", price] = line.split(" ");
      return [Number(id), { id: Number(id), kind: kind as Good["kind"], name, thing, price: Number(price) }] as const;
    }),
  ),
);

const bags = kept<number, Map<number, number>>("bags");

/** What somebody owns, by the good's id. */
export const bagOf = (uid: number): ReadonlyMap<number, number> => bags.get(uid) ?? new Map();

export function put(uid: number, good: number, number = 1) {
  bags.inner(uid).set(good, (bagOf(uid).get(good) ?? 0) + number);
}

/** What somebody rides when he comes into a room. */
export const mountOf = (uid: number) => {
  const id = [...bagOf(uid).keys()].find((id) => goods.get(id)?.kind === "mounts");
  return id === undefined ? undefined : goods.get(id);
};

/** Refuses to take what is not there. */
export function take(uid: number, good: number, number = 1) {
  const left = (bagOf(uid).get(good) ?? 0) - number;
  if (!Number.isSafeInteger(number) || number < 1 || left < 0) throw new Refusal("背包中的数量不足");
  if (left) bags.get(uid)?.set(good, left);
  else bags.get(uid)?.delete(good);
}
