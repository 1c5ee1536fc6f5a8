import type { Skill } from "../../../wire/profile";
import type { Account } from "../../world/accounts";
import { chance } from "../../world/chance";

/** What companions can be good at, with the thing that its picture shows. */
export const skills = new Map(
  `1 🎙️ 声优陪聊|2 ⚔️ 王者荣耀|3 🌙 哄睡|4 🎨 你画我猜|5 🐺 狼人杀|6 🪂 和平精英|7 🎤 点歌|8 📻 情感电台`.split("|").map((line) => {
    const [cid, thing = "", name = ""] = line.split(" ");
    return [Number(cid), { cid: Number(cid), thing, name }] as const;
  }),
);

export const levels = ["", "银牌", "金牌", "星耀", "王牌"];

/** Simulated companions offer some from the start. */
export function skillsOf({ uid, role, simulated }: Account): Skill[] {
  if (!simulated || role !== 3) return [];
  const luck = chance(`skills ${uid}`);
  return [...skills.values()]
    .filter(() => luck.next() < 0.5)
    .map(({ cid, name }) => {
      const price = luck.int(9, 60) * 100;
      const cheap = Number(luck.next() < 0.25);
      const _price = [{ price, cheap }];
      return { cid, name, icon: `skill/${cid}.webp`, _level: luck.of(levels), num: luck.int(3, 900), _price };
    });
}
