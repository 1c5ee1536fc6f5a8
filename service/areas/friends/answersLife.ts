import type { EmoteExtra } from "../../../wire/cards";
import type { ImContent } from "../../../wire/im";
import { accounts } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { seededRandom } from "../../world/seededRandom";
import { extraOf } from "../chat/extraOf";
import type { StoredMessage } from "../chat/messageLog";
import { truthQuestions } from "../chat/truthQuestions";
import { answerInvitation } from "../duel/invitations";
import { canBotVisit } from "../room/company";
import { rooms } from "../room/rooms";

/**
 * Texts with which simulated friends reply to pictures, gifts and cards, by the type of the message or its extra. Nobody has
 * seen the pictures, so the texts must also fit one of somebody who has died.
 */
const toCards: Record<string, string[]> = {
  image: ["图收到了"],
  voice: ["语音我听不了，打字跟我说吧"],
  map: ["位置收到了，不过我是模拟的，来不了"],
  gift: ["哇，谢谢你！", "收到啦，好喜欢", "太破费了，下次换我送你"],
  true_word_open: ["小时候跟猫吵架，吵输了", "这个要当面才能说", "想了半天……其实我怕蝴蝶"],
  true_word_answer: ["原来是这样", "记住了"],
  emoji: ["嗯嗯"],
  custom: ["嗯嗯"],
  invite_fleet: ["好呀，我这就去申请", "家族名字真好听，等我", "早就想找个家族了"],
  invite_room: ["好呀，这就来", "等我一下下，马上到", "看到啦，来了来了"],
  /** Replies to an invitation to a room if the friend cannot come. */
  busy_room: ["我这边正陪着人呢，走不开，你们先玩", "现在过不去，你玩得开心", "今天不行啦，手上还有事"],
};

/** Emotes with a random result, and how many results each has. */
const lots: Record<string, number> = { 16: 6, 17: 8, 18: 3 };

/** Whether a message needs a response of its own, even if its sender has written more since. */
export function expectsAnswer({ content }: StoredMessage): boolean {
  const { answer1, token } = extraOf(content);
  return Boolean(answer1 || token);
}

function toInvitation(token: string, uid: number, accepts: boolean): string {
  const friend = accounts.get(uid);
  if (!friend) return "";
  try {
    answerInvitation(friend, token, accepts);
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    return "刚看到！再邀请我一次？";
  }
  return accepts ? "来了来了，让你先手" : "现在走不开，晚点找你玩";
}

/** A simulated friend's response to a card, or to another message that is not plain text. */
export function answerTo({ content, messageUId, from }: StoredMessage, friend: number): ImContent | undefined {
  const { pickFrom, int, next } = seededRandom(messageUId);
  const { type = content.type ?? "", rid, answer1, answer2, answer3, answer4, token, icon = "" } = extraOf(content);
  if (answer1) {
    truthQuestions.answer(from, friend);
    const chosen = pickFrom([answer1, answer2, answer3, answer4].flatMap((text, at) => (text ? `${"ABCD"[at]}.${text}` : [])));
    return { content: chosen, extra: '{"type":"true_word_answer"}' };
  }
  if (token) return { content: toInvitation(token, friend, next() < 0.8) };
  const [, lot = ""] = /^yellow\.(\d+)_\d\.gif$/.exec(icon) ?? [];
  if (lots[lot]) {
    const drawn = { type: "emoji", icon: `yellow.${lot}_${int(0, lots[lot])}.gif`, width: 100, height: 100 } satisfies EmoteExtra;
    return { content: "[表情]", extra: JSON.stringify(drawn) };
  }
  if (type === "invite_room" && !canBotVisit(rooms.all.get(Number(rid)), friend, from))
    return { content: pickFrom(toCards.busy_room ?? []) };
  return Object.hasOwn(toCards, type) ? { content: pickFrom(toCards[type] ?? []) } : undefined;
}
