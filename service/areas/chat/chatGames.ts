/** What two people can play out of their chat, with the thing that its picture shows. */
export const chatGames = new Map(
  "4 ♟️ 五子棋|2 🎯 飞镖".split("|").map((line) => {
    const [id = "", thing = "", name = ""] = line.split(" ");
    return [id, { id, thing, name, icon: `duel/${id}.webp` }] as const;
  }),
);
