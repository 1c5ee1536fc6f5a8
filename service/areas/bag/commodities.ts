import type { BagEntry, CouponType } from "../../../wire/gifts";
import { titleNames } from "../../../wire/vip";
import { giftCatalog } from "./giftCatalog";

export type CommodityType = BagEntry["type"];

/** A kind of thing for the bag. Its cid differs from the id of a gift. */
export interface Commodity {
  cid: number;
  type: CommodityType;
  name: string;
  /** The emoji for its picture. */
  thing: string;
  /** The path in the storage. */
  image: string;
  /** In whole cents. */
  price: number;
  /** How long it lasts; 0 for ever. Coupons count from when they are received, all else from the first use. */
  days: number;
  /** The title that the card grants. */
  title: number;
  /** Whether a title's card or coupon is only for users who already have the title. */
  renews: boolean;
  /**
   * What a coupon gives a discount for (`off`, in cents): a gift by its id, a key by its cid, a guard or a title by its level.
   */
  coupon?: { type: CouponType; of: number; off: number; onlyNew: boolean };
  /** The name of the gift, key, guard or title that a coupon or card is for. */
  extName: string;
}

type Facts = Pick<Commodity, "cid" | "type" | "name" | "thing" | "price"> & Partial<Commodity>;

type Coupon = NonNullable<Commodity["coupon"]>;
const coupon = (type: Coupon["type"], of: number, off: number, onlyNew = false) => ({ type, of, off, onlyNew });

// biome-ignore format: a list to read
const list: Facts[] = [
  { cid: 2, type: "box", name: "铜箱子", thing: "📦", price: 500 },
  { cid: 3, type: "box", name: "银箱子", thing: "🎁", price: 1000 },
  { cid: 4, type: "box", name: "金箱子", thing: "🧰", price: 2000 },
  { cid: 5, type: "key", name: "铜钥匙", thing: "🗝️", price: 600 },
  { cid: 6, type: "key", name: "银钥匙", thing: "🔑", price: 2100 },
  { cid: 7, type: "key", name: "金钥匙", thing: "🔐", price: 6600 },
  { cid: 11, type: "piece", name: "字符·一", thing: "🧩", price: 100 },
  { cid: 12, type: "piece", name: "字符·起", thing: "🧩", price: 100 },
  { cid: 13, type: "piece", name: "字符·冲", thing: "🧩", price: 100 },
  { cid: 14, type: "piece", name: "字符·鸭", thing: "🧩", price: 100 },
  { cid: 21, type: "defend", name: "守护券", thing: "🛡️", price: 5200 },
  { cid: 22, type: "radio-defend", name: "电台守护券", thing: "📻", price: 5200 },
  { cid: 31, type: "title", name: "子爵体验卡", thing: "🏅", price: 6600, days: 7, title: 1 },
  { cid: 33, type: "title", name: "公爵体验卡", thing: "🎖️", price: 18800, days: 7, title: 3 },
  { cid: 36, type: "title", name: "公爵续费卡", thing: "🎖️", price: 18800, days: 30, title: 3, renews: true },
  { cid: 41, type: "exp", name: "经验卡", thing: "⚡", price: 3000 },
  { cid: 51, type: "coupon", name: "奶茶券", thing: "🧋", price: 500, days: 7, coupon: coupon("gift", 3, 500) },
  { cid: 52, type: "coupon", name: "银钥匙券", thing: "🔑", price: 500, days: 7, coupon: coupon("key", 6, 500) },
  { cid: 53, type: "coupon", name: "新人花束券", thing: "💐", price: 1000, days: 7, coupon: coupon("gift", 9, 1000, true) },
  { cid: 54, type: "coupon", name: "玫瑰券", thing: "🌹", price: 100, days: 7, coupon: coupon("gift", 1, 100) },
  { cid: 55, type: "coupon", name: "蛋糕券", thing: "🎂", price: 2000, days: 7, coupon: coupon("gift", 8, 2000) },
  { cid: 56, type: "coupon", name: "小甜心券", thing: "🍬", price: 1000, days: 7, coupon: coupon("defend", 2, 1000) },
  { cid: 57, type: "coupon", name: "黄金守护券", thing: "🛡️", price: 2000, days: 7, coupon: coupon("radio-defend", 1, 2000) },
  { cid: 58, type: "coupon", name: "伯爵开通券", price: 2000, thing: "🎟️", days: 30, coupon: coupon("title", 2, 2000) },
  { cid: 59, type: "coupon", name: "公爵续费券", price: 5000, thing: "🎟️", days: 30, coupon: coupon("title", 3, 5000), renews: true },
  { cid: 61, type: "header", name: "蝶恋头像框", thing: "🦋", price: 5200, days: 7 },
  { cid: 62, type: "header", name: "樱花头像框", thing: "🌸", price: 18800 },
  { cid: 63, type: "header", name: "周星头像框", thing: "👑", price: 0, days: 7 },
  { cid: 64, type: "header", name: "周星头像框", thing: "🦋", price: 0, days: 7 },
  { cid: 65, type: "header", name: "周星头像框", thing: "🌸", price: 0, days: 7 },
];

/** The avatar frames for the five best users of a week's star gifts. Places three to five get the last one. */
export const starAvatarFrames = [63, 64, 65];

/** The pieces that together can be exchanged for a gift. */
export const pieceCids = [11, 12, 13, 14];

/** The cid of a gift in a bag. */
export const cidOfGift = (id: number) => 1000 + id;

const things: Facts[] = [...giftCatalog.values()].flatMap(({ kind, id, ...good }) => {
  const image = `static/gift/${id}.png`;
  if (kind === "gift") return { ...good, cid: cidOfGift(id), type: "gift" as const, image };
  return kind === "mounts" ? { ...good, cid: id, type: kind, image } : [];
});

/** The names of guard levels, the highest first: for any user, and for radio hosts. */
export const guardNames = { defend: ["CP", "小甜心", "小萌新"], "radio-defend": ["黄金守护", "白银守护", "青铜守护"] };

function nameOf({ type, of }: Coupon) {
  if (type === "gift") return giftCatalog.get(of)?.name;
  if (type === "title") return titleNames[of - 1];
  return type === "key" ? list.find(({ cid }) => cid === of)?.name : guardNames[type][of - 1];
}

/** The path of the picture. Frames look as when worn, and a title's card has the title's badge. */
function imageOf({ cid, type, title }: Facts) {
  if (type === "header") return `static/head/header_${cid}.png`;
  return title ? `static/title/${title}.png` : `static/commodity/${cid}.png`;
}

export const commodities = new Map<number, Commodity>(
  [...list, ...things].map((facts) => {
    const { cid, coupon, title = 0 } = facts;
    const extName = (coupon && nameOf(coupon)) ?? titleNames[title - 1] ?? "";
    return [cid, { image: imageOf(facts), days: 0, title, renews: false, extName, ...facts }];
  }),
);
