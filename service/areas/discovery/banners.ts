import { now } from "../../world/clock";

/** An announcement of the service. Its pictures are `banner/ID.webp` and `activity/ID.webp`. */
export interface BannerRecord {
  id: number;
  title: string;
  /** The announcement, which may only promise what users really get. */
  text: string;
  /** How to take part. Shown on its page. */
  how: string;
  thing: string;
  /** Three background colours from left to right, then the text's colour. */
  colors: readonly [string, string, string, string];
}

export const banners: BannerRecord[] = [
  {
    id: 4,
    title: "周末开黑节",
    text: "叫上朋友，今晚一起上分",
    how: "在“广场”点“王者荣耀”或“和平精英”匹配队友，也可以直接进入一个“等人加入”的房间。",
    thing: "🏆",
    colors: ["#FFE3D3", "#FFC3D4", "#D5B5FF", "#5B2A86"],
  },
  {
    id: 3,
    title: "晚风歌会",
    text: "点一首歌，唱给今晚的月亮",
    how: "在“发现 - 娱乐房”找一个唱歌的房间，上麦唱一首，或者坐着听。",
    thing: "🎤",
    colors: ["#DCE9FF", "#C9C6FF", "#B98CF2", "#3B2A86"],
  },
  {
    id: 2,
    title: "狼人杀之夜",
    text: "九人标准局，天黑请闭眼",
    how: "在“发现 - 游戏房”的“狼人杀”里选一个房间，点左下角的“参加”。",
    thing: "🐺",
    colors: ["#D8F5E6", "#A9DDE8", "#92A9FF", "#23446E"],
  },
  {
    id: 1,
    title: "新人见面礼",
    text: "注册就送新人礼包",
    how: "礼包里的优惠券在“会员商城”的“背包”里，打赏时自动抵扣，请留意失效日期。",
    thing: "🎁",
    colors: ["#FFF0CF", "#FFD3A6", "#FF9FBC", "#8A3A2E"],
  },
];

const week = 7 * 86_400;

/** When a banner was published, in seconds. There is a new one each week. */
export const bannerPublishedAt = (banner: BannerRecord) => (Math.floor(now() / 1000 / week) - banners.indexOf(banner)) * week;
