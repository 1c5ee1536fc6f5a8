import { emoteOutcomes } from "../../../../wire/emotes/emoteOutcomes";
import pictures from "../../../../wire/emotes/pictures.json";
import sources from "../../../../wire/emotes/pictures.json?raw";
import { fromJson, toObject, toText } from "../../../base/read";

export interface EmoteItem {
  /** The key in messages, such as `gif.3.gif`. For all of the user's own emotes it is "custom". */
  key: string;
  /** The still picture in the panel: an address, or for a custom emote its path in the storage. */
  source: string;
  width: number;
  height: number;
  name: string;
}

/** An emote that flies over the chat with a sound. */
interface MagicItem extends EmoteItem {
  /** The notes for `playTune`. */
  audio: string;
}

const pictureOf = (name: string) => pictures[name as keyof typeof pictures];
const item = (key: string, picture: string, size: number, name = ""): EmoteItem => ({
  key,
  source: pictureOf(picture),
  width: size,
  height: size,
  name,
});

const named = (set: "yellow" | "gif", names: string, from = 1) =>
  names.split(" ").map((name, index) => item(`${set}.${index + from}.gif`, `${set}/${index + from}`, 100, name));

/** The character of which each picture is made, and its size: "😀 36". Screen readers know the names of these characters. */
const characters = Object.entries(toObject(fromJson(sources)));

export const emotes: readonly EmoteItem[] = characters
  .filter(([picture]) => picture.startsWith("emoji/"))
  .map(([picture, line]) => item(`${picture.replace("/", ".")}.png`, picture, 36, toText(line).split(" ")[0]));

export const yellowEmotes: readonly EmoteItem[] = named(
  "yellow",
  "抱抱 大哭 飞吻 尴尬 哈哈大笑 害羞 奸笑 摸摸头 色眯眯 生气 送花 吐舌头 心碎 疑惑 再见",
);

/** Games of chance: the emote that is sent shows the outcome. */
export const customEmotes: readonly EmoteItem[] = named("yellow", "摇骰子 摇签 剪刀石头布", 16);

export const gifEmotes: readonly EmoteItem[] = named(
  "gif",
  "挨打 戳瞎 奋斗 惊悚 囧 看书 哭哭 酷炫 困 路过 萌萌哒 亲吻 桑心 吐 无辜 夏天 摇摆 疑问 震惊 中箭 抓狂",
);

/** One per line: the name of its picture, its own name, and its tune. */
const magic = `
memoj_cute 卡哇伊 3585
memoj_smile 呵呵 53
memoj_dumbfounding 哭笑不得 8585
memoj_perspiration 狂汗 4321
memoj_cry 哭泣 6531
memoj_greed 馋 135
memoj_question 疑问 358
memoj_pity 可怜 532
memoj_laugh 猖狂笑 85858
memoj_shy 羞羞 565
memoj_kiss 亲吻 59
memoj_wuya 乌鸦 1-1-1
memoj_asleep 呆 3--3
memoj_angry 愤怒 1121
memoj_roar 鄙视 21
memoj_bye 拜拜 85-85
memoj_covereyes 捂眼 841
memoj_awkward 尴尬 4-4
memoj_excrment 大便 12
memoj_fighting 加油 1358
memoj_morning 早上好 135853
memoj_curllips 撇嘴 42
memoj_contempt 鄙视 31
memoj_chagrin 委屈 6431
memoj_digNose 抠鼻 2323
memoj_rolleye 白眼 5421
memoj_crazy OMG 898989
memoj_goodnight 晚安 8531
memoj_heartBroken 心碎 8-421
memoj_curse 咒骂 212121
memoj_squint 斜眼 24
memoj_frighten 惊吓 19
memoj_getup 暴走 123456
memoj_hinhin 坏笑 242
memoj_titter 偷笑 787
memoj_heng 哼 41
memoj_love 花痴 356898
memoj_hug 抱抱 1353
memoj_mad 抓狂 919191
memoj_ok OK 58
memoj_areYouFunny 你逗我吗 4-5-7
memoj_penpen 吐血 97531
memoj_showTongue 吐舌头 868
memoj_praise 赞美 5688
memoj_smoking 酷 1-3-5
memoj_sleep 熟睡 3-1--3-1
memoj_shutup 闭嘴 9-1
memoj_unlucky 衰 5-4-3-1`;

export const magicEmotes: readonly MagicItem[] = magic
  .trim()
  .split("\n")
  .map((line, index) => {
    const [stem = "", name = "", audio = ""] = line.split(" ");
    return { ...item(`magic.${index + 1}${stem}.png`, `magic/${index + 1}`, 100, name), audio };
  });

const all = [emotes, yellowEmotes, customEmotes, gifEmotes, magicEmotes].flat();

/** The names of received emotes for screen readers, by their keys. Those of games of chance tell the outcome. */
export const emoteNames = new Map(all.map(({ key, name }) => [key, name]));
for (const [game, outcomes] of Object.entries(emoteOutcomes))
  for (const [index, outcome] of outcomes.entries())
    emoteNames.set(game.replace(".gif", `_${index}.gif`), `${emoteNames.get(game)} ${outcome}`);
