import { Refusal } from "../../world/Refusal";

/** A gift, a mount, or a box. A box gives one of its prizes to the receiver. */
export interface GiftItem {
  id: number;
  kind: "gift" | "mounts" | "box";
  name: string;
  /** The emoji for its picture. */
  thing: string;
  /** The emoji that it turns into for each receiver. */
  end?: string | undefined;
  /** In whole cents. */
  price: number;
}

const list: Record<GiftItem["kind"], string> = {
  gift: `1 🌹 玫瑰 100|2 🍭 棒棒糖 100|3 🧋 奶茶 600|4 👏 掌声 200|5 💗 小心心 100|6 🍦 冰淇淋 520|7 🧸 小熊 1880|8 🎂 生日蛋糕 5200 🍰
    9 💐 花束 3300|10 💋 么么哒 990|11 👑 皇冠 18800|12 💍 钻戒 52000|13 🎤 金话筒 6600|14 🎆 烟花 9900|15 🏎️ 跑车 88800
    16 🚀 火箭 131400|17 🏰 城堡 334400|18 🌟 幸运星 1000|19 🎈 气球 300|20 🍉 西瓜 200`,
  mounts: "101 🦄 独角兽 19900|102 🛸 飞碟 29900|103 🐉 神龙 66600|104 🛵 小绵羊 6600",
  box: "201 🎁 惊喜礼盒 1000|202 💎 钻石宝箱 6600",
};

export const giftCatalog = new Map(
  Object.entries(list).flatMap(([kind, text]) =>
    text.split(/\||\n\s*/).map((line) => {
      const [id, thing = "", name = "", price, end] = line.split(" ");
      return [Number(id), { id: Number(id), kind: kind as GiftItem["kind"], name, thing, price: Number(price), end }] as const;
    }),
  ),
);

export const giftsOfKind = (kind: GiftItem["kind"]) => [...giftCatalog.values()].filter((good) => good.kind === kind);

export function requireGift(id: unknown): GiftItem {
  const good = giftCatalog.get(Number(id));
  if (!good || good.kind === "mounts") throw new Refusal("礼物已下架，请重新选择");
  return good;
}
