/** The skills of companions, with the emoji for their pictures. */
export const skills = new Map(
  `1 🎙️ 声优陪聊|2 ⚔️ 王者荣耀|3 🌙 哄睡|4 🎨 你画我猜|5 🐺 狼人杀|6 🪂 和平精英|7 🎤 点歌|8 📻 情感电台`.split("|").map((line) => {
    const [cid, thing = "", name = ""] = line.split(" ");
    return [Number(cid), { cid: Number(cid), thing, name }] as const;
  }),
);

export const skillLevels = ["", "银牌", "金牌", "星耀", "王牌"];
