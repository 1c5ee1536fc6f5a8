/** What two people can play out of their chat, with the thing that its picture shows. */
export const games = new Map(
  "1 🎲 飞行棋|2 🎯 五子棋|3 🐘 斗兽棋|4 🎱 桌球|5 🐼 连连看|6 🏓 乒乓球|7 🃏 抽乌龟".split("|").map((line) => {
    const [id = "", thing = "", name = ""] = line.split(" ");
    return [id, { id, thing, name, icon: `game/${id}.webp` }] as const;
  }),
);
