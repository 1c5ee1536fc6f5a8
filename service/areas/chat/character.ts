import { ageOf } from "../../../wire/age";
import type { Account } from "../../world/accounts";
import { chance } from "../../world/chance";
import { cityOf } from "../../world/cities";
import { now } from "../../world/clock";
import { rooms } from "../room/rooms";
import type { Facts } from "./texts";

const list = (words: string) => words.split(" ");
const trades = list(
  "开小面馆的 在医院上夜班 教小学语文 在设计院画图 跑销售的 修手机的 在书店上班 在宠物店上班 给人修图的 在酒店前台",
);
const dishes = list("番茄牛腩 可乐鸡翅 酸辣土豆丝 葱油拌面 青椒炒肉 皮蛋瘦肉粥 红烧排骨 蛋炒饭");
const songs = list("晴天 后来 平凡之路 夜空中最亮的星 小幸运 起风了 稻香 成都");
/** Half of them have none. */
const pets = [...list("一只叫馒头的橘猫 一只很胖的三花 一条叫可乐的小土狗 一只不理人的黑猫"), "", "", "", ""];

const adult = 23;

/** Names and signatures tell something too, and nobody contradicts himself. */
function tradeOf({ name, sign }: Account, age: number, of: (items: string[]) => string) {
  if (/代码|程序员/.test(name + sign)) return "写代码的";
  if (/夜班/.test(sign)) return "值夜班的";
  return age < adult ? "还在上大学" : of(trades);
}

/** The room in which anybody may visit him. */
function openRoomOf({ uid }: Account) {
  const room = rooms.seenOf(uid);
  return room?.password ? undefined : room?.config.name;
}

/** What somebody simulated tells of himself, today and next month the same. The hours are slots too: they stand for nothing, and only in their time. */
export function characterOf(who: Account): Facts {
  const { of } = chance(`character ${who.uid}`);
  const age = ageOf(who.birthday, now());
  const pet = /两只橘猫|猫粮/.test(who.sign) ? "两只橘猫" : of(pets);
  const hour = new Date(now()).getHours();
  const at = (from: number, to: number) => (hour >= from && hour < to ? "" : undefined);
  return {
    名: who.name,
    岁: age ? `${age}` : undefined,
    城: cityOf(who).name || undefined,
    签: who.sign || undefined,
    男: who.sex === 1 ? "" : undefined,
    女: who.sex === 2 ? "" : undefined,
    宠: pet || undefined,
    无宠: pet ? undefined : "",
    食: of(dishes),
    歌: of(songs),
    业: tradeOf(who, age, of),
    房: openRoomOf(who),
    晨: at(5, 10),
    午: at(11, 15),
    晚: at(18, 24),
    夜: at(22, 24) ?? at(0, 5),
  };
}
