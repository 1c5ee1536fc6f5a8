import { type BotTextSection, parseBotTexts } from "../../world/texts";
import chat from "./texts/chat.txt?raw";
import chook from "./texts/chook.txt?raw";
import everywhere from "./texts/everywhere.txt?raw";
import friend from "./texts/friend.txt?raw";
import home from "./texts/home.txt?raw";
import king from "./texts/king.txt?raw";
import love from "./texts/love.txt?raw";
import music from "./texts/music.txt?raw";
import night from "./texts/night.txt?raw";
import order from "./texts/order.txt?raw";
import outside from "./texts/outside.txt?raw";
import questions from "./texts/questions.txt?raw";
import story from "./texts/story.txt?raw";

const texts = { chat, chook, friend, king, love, music, night, order, story };

export type RoomTopic = keyof typeof texts;

/** Conversations for each topic of a room. Those in `sharedTopics` fit any room. */
export const roomTopics = new Map<string, BotTextSection[]>(
  Object.entries(texts).map(([topic, text]) => [topic, parseBotTexts(text)]),
);
export const sharedTopics = [everywhere, home, outside, questions, chat].flatMap(parseBotTexts);
