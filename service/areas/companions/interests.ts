import type { InterestGroup } from "../../../wire/interests";
import { emojiFileName } from "../../pictures/emojiFileName";
import type { Account } from "../../world/accounts";
import { persistentMap } from "../../world/kept";
import { seededRandom } from "../../world/seededRandom";

const list = `
手机游戏 王者荣耀 ⚔️ 和平精英 🪂 英雄联盟手游 🏆 金铲铲之战 ♟️ 蛋仔派对 🥚 原神 🌠
派对游戏 狼人杀 🐺 你画我猜 🎨 谁是卧底 🎭 剧本杀 🔍 真心话 💬 骰子 🎲
声音 唱歌 🎤 听歌 🎧 情感电台 📻 连麦哄睡 🌙 脱口秀 😂 助眠 💤
生活 撸猫 🐱 旅行 🏝️ 美食 🍜 健身 💪 追剧 🍿 读书 📚
`;

export const interests: InterestGroup[] = list
  .trim()
  .split("\n")
  .map((line, index) => {
    const [name = "", ...words] = line.split(" ");
    const cid = index + 1;
    const data = words.flatMap((word, at) =>
      at % 2 ? [] : [{ cid: cid * 100 + at / 2 + 1, name: word, icon: `thing/${emojiFileName(words[at + 1] ?? "")}.png` }],
    );
    return { cid, name, data };
  });

/** The interests that each user chose. */
export const chosenInterests = persistentMap<number, number[]>("interests");

const tags = interests.flatMap(({ data }) => data);

/** A user's interests. Simulated users who chose none get invented ones. */
export function interestsOf({ uid, simulated }: Account) {
  const luck = seededRandom(`interests ${uid}`);
  const cids = chosenInterests.get(uid);
  return tags.filter(({ cid }) => (cids ? cids.includes(cid) : simulated && luck.next() < 0.2));
}
