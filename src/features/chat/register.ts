import { type ConversationType, conversationTypes } from "../../../wire/im";
import { getManager, registerManager } from "../../base/managers";
import { oneOf } from "../../base/read";
import { Session } from "../../base/session/Session";
import { registerSection } from "../../kit/page/LazySection";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import type { ChatBarModel } from "./bar/ChatBarModel";

/** A way of a skill, as the user saw it on its page. */
interface SeenWay {
  cid: number;
  name: string;
  icon: string;
  /** Of one unit, in whole cents. */
  price: number;
}

export interface ChatTarget {
  type: ConversationType;
  targetId: number;
  title: string;
  /** The user came from there. */
  skill?: SeenWay | undefined;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/userChat": { args: ChatTarget };
    /** Gives true when some were thrown away. */
    "/customEmotes": { args: object; gives: boolean };
  }
}

declare module "../../base/managers" {
  interface ChatManager {
    openUserChatScreen(place: ChatTarget): Opened;
    /** Below a person's skills, a chat also offers to give him an order as a present. */
    showOrder: boolean;
    init(options?: { showOrder?: boolean }): void;
  }
}

declare module "../../kit/page/LazySection" {
  interface SectionArgs {
    /** Above the lines of a chat with a person. `follows` and `guards`: what the user is to him, once that is known. All of it is observed. */
    "chat/top": { uid: number; follows: boolean | undefined; guards: boolean | undefined; skill?: SeenWay | undefined };
    "chat/emote": ChatBarModel;
    "chat/game": ChatBarModel;
    "chat/light": ChatBarModel;
  }
}

registerSection("chat/emote", () => import("./emotes/EmotePanel"));
registerSection("chat/game", () => import("./bar/GamePanel"));
registerSection("chat/light", () => import("./bar/LightPanel"));

registerScreen("/customEmotes", () => import("./emotes/CustomImage"));

registerScreen("/userChat", () => import("./screen/ChatScreen"), {
  link: ({ type, targetId, title }) => `/userChat/${type}/${targetId}/${encodeURIComponent(title)}`,
  args(path) {
    const [, word, id] = /^\/userChat\/(\w+)\/(\d+)(\/[^/]*)?$/.exec(path) ?? [];
    const type = oneOf(conversationTypes, word);
    return type ? { type, targetId: Number(id), title: "" } : undefined; // anybody can write any title into an address
  },
});

/** The same conversation comes to the top again rather than twice. */
async function openUserChatScreen(place: ChatTarget) {
  if (!Session.isLogined) return void getManager("login").show({ next: () => openUserChatScreen(place) });
  const open = stack.entries.filter(({ name, args }) => name === "/userChat" && (args as ChatTarget).targetId === place.targetId);
  await stack.push("/userChat", place, open);
}

registerManager("chat", {
  openUserChatScreen,
  showOrder: true,
  init({ showOrder = true } = {}) {
    this.showOrder = showOrder;
  },
});
