/** Colors of the tags on rooms, by what users do there. Their text is white. */
export const tagColors = {
  king: "#1A77CC",
  chook: "#C2540C",
  under: "#8A4FB8",
  guess: "#A8590F",
  wolf: "#7A4DF0",
  juben: "#23805A",
  joy: "#D6457A",
  radio: "#6C5BD9",
  love: "#C23F8B",
  order: "#A8690A",
  chat: "#2F779F",
};
