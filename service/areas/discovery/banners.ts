import { now } from "../../world/clock";

/** What the house announces, newest first. The pictures `banner/ID.webp` and `activity/ID.webp` show it. */
export interface Banner {
  id: number;
  title: string;
  text: string;
  thing: string;
  /** Three of the ground from left to right, then the letters'. */
  colors: readonly [string, string, string, string];
}

export const banners: Banner[] = [
  {
    id: 4,
    title: "周末开黑节",
    text: "每晚八点组队，赢限定头像框",
    thing: "🏆",
    colors: ["#FFE3D3", "#FFC3D4", "#D5B5FF", "#5B2A86"],
  },
  {
    id: 3,
    title: "晚风歌会",
    text: "点一首歌，唱给今晚的月亮",
    thing: "🎤",
    colors: ["#DCE9FF", "#C9C6FF", "#B98CF2", "#3B2A86"],
  },
  {
    id: 2,
    title: "狼人杀之夜",
    text: "九人标准局，天黑请闭眼",
    thing: "🐺",
    colors: ["#D8F5E6", "#A9DDE8", "#92A9FF", "#23446E"],
  },
  {
    id: 1,
    title: "新人见面礼",
    text: "完善资料，领一份惊喜礼盒",
    thing: "🎁",
    colors: ["#FFF0CF", "#FFD3A6", "#FF9FBC", "#8A3A2E"],
  },
];

const week = 7 * 86_400;

/** When the house came up with it, in seconds: something new each week. */
export const sinceWhen = (banner: Banner) => (Math.floor(now() / 1000 / week) - banners.indexOf(banner)) * week;
