/** Plays voice messages. The first tap unlocks it, because iPhones forget a later one while the code for a message loads. */
export const voicePlayer = new Audio();
addEventListener("click", () => voicePlayer.load(), { once: true, capture: true });
