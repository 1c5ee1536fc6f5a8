import { accounts } from "../../world/accounts";
import { seededRandom } from "../../world/seededRandom";

const list = (words: string) => words.split(" ");
const manners = list(
  "困困的 会飞的 爱吃糖的 打瞌睡的 慢吞吞的 迷路的 戴帽子的 不吃鱼的 刚睡醒的 数星星的 晒太阳的 不加冰的 半糖的 住海边的 踩落叶的 会弹琴的 写错字的 追公交的",
);
const things = list("企鹅 土豆 小熊 橘子 水獭 云朵 柚子 蘑菇 海豹 松鼠 汤圆 麻雀 仙人掌 闹钟 月亮 刺猬 布丁 石头");
const news = list("不甜 下班了 在路上 没睡醒 要减肥 开小差 很准时 有点忙 晚点到 吃饱了 爱唱歌");
const firsts = list("南 北 晚 初 知 清 若 星 云 林 青");
const seconds = list("栀 笙 意 夏 秋 屿 渡 川 柠 野 汀");

/** Makes a name of one word from each list, so that each pair of words comes once. */
const at = (rows: string[], columns: string[], index: number) =>
  `${rows[index % rows.length]}${columns[(index + Math.floor(index / rows.length)) % columns.length]}`;

const nameOf = (index: number) => {
  const number = Math.floor(index / 3);
  return [at(manners, things, number), at(things, news, number), at(firsts, seconds, number)][index % 3] ?? "";
};

/** Simulated people with little more than a name. They host rooms in the evening, and visit those of others. */
export const passersBy = Array.from({ length: 360 }, (_, index) => {
  const uid = 119_000_017 + index * 1013;
  const { int, next } = seededRandom(uid);
  const sex = next() < 0.5 ? 1 : 2;
  const birthday = `${int(1993, 2007)}-${`${int(1, 13)}`.padStart(2, "0")}-${`${int(1, 29)}`.padStart(2, "0")}`;
  const icon = `face/${sex === 1 ? "m" : "f"}${uid}.webp`;
  return accounts.create({ uid, name: nameOf(index), icon, sex, birthday, simulated: true });
});
