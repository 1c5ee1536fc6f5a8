/** What two people can play out of their chat, with the thing that its picture shows. */
export const games = new Map(
  "1 🎲 飞行棋|2 🎯 飞镖|3 🎱 台球|4 ♟️ 五子棋|5 🎳 保龄球|6 🃏 斗地主|7 🏓 乒乓球".split("|").map((line) => {
    const [id = "", thing = "", name = ""] = line.split(" ");
    return [id, { id, thing, name, icon: `game/${id}.webp` }] as const;
  }),
);
