/** Games for two that start from a chat, with the emoji for their pictures. */
export const chatGames = new Map(
  "4 ♟️ 五子棋|2 🎯 飞镖".split("|").map((line) => {
    const [id = "", thing = "", name = ""] = line.split(" ");
    return [id, { id, thing, name, icon: `duel/${id}.webp` }] as const;
  }),
);
