/*
 * Builds the chat cards that simulated friends send, and delivers them. A caller names a kind; the
 * sender and the kind are checked first, then gifts and orders go to their own services, while the
 * other kinds are looked up in a table of builders whose content is sent as a chat message. A
 * builder returns undefined when the friend has nothing to offer, and this reaches the caller as
 * false, which the control command turns into an error. The accepted kinds come from the keys of
 * the table, so a new builder needs no second registration.
 */
import type { EmoteExtra, FleetExtra, GreetExtra, PlaceExtra, RoomExtra } from "../../../wire/cards";
import type { ImContent } from "../../../wire/im";
import { registerCommand } from "../../server/control";
import { type Account, accounts } from "../../world/accounts";
import { presence } from "../../world/presence";
import { seededRandom } from "../../world/seededRandom";
import { giftCatalog } from "../bag/giftCatalog";
import { chatGames } from "../chat/chatGames";
import { sendMessage } from "../chat/messages";
import { truthQuestions } from "../chat/truthQuestions";
import { familyOf } from "../communities/families";
import { inviteToDuel } from "../duel/invitations";
import { giveInChat } from "../gift/giveInChat";
import { offerTrial } from "../orders/createOrder";
import { rooms } from "../room/rooms";

/**
 * The seed is fixed and one generator serves all cards and the default gift, so an additional draw
 * anywhere shifts the later ones.
 */
const luck = seededRandom("gestures");
const written = (content: string, extra: object): ImContent => ({ content, extra: JSON.stringify(extra) });
const emote = (icon: string) => written("[表情]", { type: "emoji", icon, width: 100, height: 100 } satisfies EmoteExtra);
const greeting = (content: string) =>
  written(content, { type: "greet", pic: `place/${luck.int(0, 24)}.webp` } satisfies GreetExtra);

/**
 * Name, longitude, latitude, in the order in which `place` unpacks them.
 */
const spots: [string, number, number][] = [
  ["深夜面馆（文三路店）", 120.13, 30.28],
  ["江边的长椅", 121.49, 31.24],
  ["转角咖啡", 114.06, 22.54],
];

function family(friend: Account): ImContent | undefined {
  const group = familyOf(friend.uid);
  if (!group) return undefined;
  const extra: FleetExtra = { type: "invite_fleet", icon: group.icon, name: group.name, groupId: group.id };
  return written("来我们家族玩吧", extra);
}

/** The cards that simulated friends send. Undefined if a friend cannot send one now. */
const gestures = {
  laugh: () => emote(luck.pickFrom(["yellow.5.gif", "gif.12.gif", "magic.9memoj_laugh.png"])),
  morning: () => greeting("早呀！今天也要开心"),
  night: () => emote("magic.28memoj_goodnight.png"),
  greet: () => greeting("很高兴认识你，看我今天拍的晚霞"),
  // The question serves twice: its content is the visible text, and the whole object becomes the
  // extra. Without a question no card is sent.
  question(friend: Account, uid: number) {
    const question = truthQuestions.ask(friend.uid, uid, luck.pickFrom(["true_word_normal", "true_word_private"]));
    return question && written(question.content, question);
  },
  game: (friend: Account, uid: number) =>
    written("邀请你一起玩游戏", inviteToDuel(friend.uid, uid, luck.pickFrom([...chatGames.keys()]))),
  // Here the type stands on the content itself, not inside the extra as in the other cards.
  place(): ImContent {
    const [poi, lng, lat] = luck.pickFrom(spots);
    return { ...written("[位置]", { poi, lng, lat } satisfies PlaceExtra), type: "map" };
  },
  room(friend: Account): ImContent | undefined {
    const at = presence.roomOf(friend.uid);
    const room = at && rooms.all.get(at.rid);
    // A room with a password is not offered, as the invited user would be stopped at the door.
    if (!room || room.password) return undefined;
    const { rid, name, icon } = room.config;
    const extra: RoomExtra = { type: "invite_room", icon, prefix: at.prefix, tagName: "", name, rid };
    return written("快来我在的房间", extra);
  },
  family,
} satisfies Record<string, (friend: Account, uid: number) => ImContent | undefined>;

export type Gesture = keyof typeof gestures | "gift" | "order";

declare module "../../server/control" {
  interface Commands {
    /** Sends a card, as simulated friends do. */
    gesture(args: { from: number; to: number; kind: Gesture; good?: number; number?: number }): void;
  }
}

/**
 * `Object.hasOwn` keeps out inherited names: "toString" is `in` every object, and would then be
 * called as a builder.
 */
export const isGesture = (kind: string): kind is Gesture => kind === "gift" || kind === "order" || Object.hasOwn(gestures, kind);

/** Sends a card. Returns whether it was possible. */
export function sendBotCard(from: number, to: number, kind: string, good = luck.pickFrom([1, 3, 5, 7, 18]), number = 1): boolean {
  const [friend, gift] = [accounts.get(from), giftCatalog.get(good)];
  if (!friend || !isGesture(kind)) return false;
  if (kind === "gift") return gift !== undefined && Boolean(giveInChat(from, to, gift, number));
  if (kind === "order") return offerTrial(friend, to);
  // Gifts and orders have returned by now, so `kind` can only be a key of the table.
  const content = gestures[kind](friend, to);
  return content !== undefined && Boolean(sendMessage(from, to, content));
}

registerCommand("gesture", ({ from, to, kind, good, number }) => {
  if (!sendBotCard(from, to, kind, good, number)) throw new Error(`${from} cannot do that now: ${kind}`);
});
