import { ageOf } from "../../wire/age";
import { zodiacSignOf } from "../../wire/zodiacSignOf";
import type { Account } from "./accounts";
import { cityOf } from "./cityOf";
import { now } from "./clock";
import { seededRandom } from "./seededRandom";
import type { SlotValues } from "./texts";

const list = (words: string) => words.split(" ");
/** Jobs, each with a field of study. */
const trades = list(
  "开小面馆的/食品 在医院上夜班/护理 教小学语文/中文 在设计院画图/土木 跑销售的/市场营销 修手机的/电子 在书店上班/历史 在宠物店上班/动物医学 给人修图的/美术 在酒店前台/旅游管理",
);
const dishes = list("番茄牛腩 可乐鸡翅 酸辣土豆丝 葱油拌面 青椒炒肉 皮蛋瘦肉粥 红烧排骨 蛋炒饭");
/** Songs, each with its singer. */
const songs = list(
  "慢车/南舟 晚归的人/沈知 雨停之前/旧巷乐队 第七个路口/阿棠 海边的灯/林一一 别叫醒我/北纬三十度 纸飞机日记/小满 末班地铁/旧巷乐队",
);
/** The hours shortly before a meal, when people say that they are hungry. */
const hungry = [6, 11, 17];
/** Half of the simulated people have no pet. */
const pets = [...list("一只叫馒头的橘猫 一只叫年糕的三花 一条叫可乐的小土狗 一只叫煤球的黑猫"), "", "", "", ""];

const adult = 23;
const studies = "还在上大学";

/** Job and field of study. If the name or signature mentions a job, that one is used. */
function tradeOf({ name, sign }: Account, age: number, of: (items: string[]) => string) {
  if (/代码|程序员/.test(name + sign)) return ["写代码的", "计算机"];
  if (/夜班/.test(sign)) return ["值夜班的", "护理"];
  const [trade, major] = of(trades).split("/");
  return [age < adult ? studies : trade, major];
}

/** "5月12号" */
const dayOf = (birthday: string) => birthday.replace(/^\d+-0?(\d+)-0?(\d+)$/, "$1月$2号") || undefined;

const signs = list("摩羯座 水瓶座 双鱼座 白羊座 金牛座 双子座 巨蟹座 狮子座 处女座 天秤座 天蝎座 射手座 摩羯座");

/** Slot values for what a simulated person says of himself. Those for a time of day, such as 晨 (morning), exist only then. */
export function characterOf(who: Account): SlotValues {
  const { pickFrom } = seededRandom(`character ${who.uid}`);
  const age = ageOf(who.birthday, now());
  const pet = /两只橘猫|猫粮/.test(who.sign) ? "两只橘猫" : pickFrom(pets);
  const hour = new Date(now()).getHours();
  const when = (isSo: boolean) => (isSo ? "" : undefined);
  const at = (from: number, to: number) => when(hour >= from && hour < to);
  const [dish, tune] = [pickFrom(dishes), pickFrom(songs)];
  const [song, singer] = tune.split("/");
  const [trade, major] = tradeOf(who, age, pickFrom);
  return {
    名: who.name,
    岁: age ? `${age}` : undefined,
    生: dayOf(who.birthday),
    座: zodiacSignOf(who.birthday, signs) || undefined,
    城: cityOf(who).name || undefined,
    男: when(who.sex === 1),
    女: when(who.sex === 2),
    宠: pet || undefined,
    无宠: when(!pet),
    食: dish,
    饱: when(!hungry.includes(hour)),
    饿: when(hungry.includes(hour)),
    歌: song,
    手: singer,
    业: trade,
    专: major,
    学: when(trade === studies),
    工: when(trade !== studies),
    晨: at(5, 10),
    午: at(11, 15),
    晚: at(18, 24),
    夜: at(22, 24) ?? at(0, 5),
  };
}
