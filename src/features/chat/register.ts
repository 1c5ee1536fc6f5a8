import { type ConversationType, conversationTypes } from "../../../wire/im";
import { getManager, registerManager } from "../../base/managers";
import { oneOf } from "../../base/read";
import { Session } from "../../base/session/Session";
import { registerSection } from "../../kit/page/LazySection";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import type { ChatBarModel } from "./bar/ChatBarModel";

/** A variant of a skill, as the user saw it on the skill's page. */
interface SeenWay {
  cid: number;
  name: string;
  icon: string;
  /** The price of one unit, in cents. */
  price: number;
}

export interface ChatTarget {
  type: ConversationType;
  targetId: number;
  title: string;
  /** The skill from whose page the user opened the chat. */
  skill?: SeenWay | undefined;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/userChat": { args: ChatTarget };
    /** The page's result tells whether emotes were deleted. */
    "/customEmotes": { args: object; gives: boolean };
  }
}

declare module "../../base/managers" {
  interface ChatManager {
    openUserChatScreen(place: ChatTarget): PageResult;
    /** Whether the panel with a person's skills also offers to give him an order as a present. */
    showOrder: boolean;
    init(options?: { showOrder?: boolean }): void;
  }
}

declare module "../../kit/page/LazySection" {
  interface SectionArgs {
    /**
     * The section above a private chat. `follows`, `guards`: whether the user follows or guards the person; undefined until
     * known.
     */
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
    // ignores the title in the path, because anyone can write one into a link
    return type ? { type, targetId: Number(id), title: "" } : undefined;
  },
});

/** Opens a chat, after a login if needed. A chat that is already open comes to the top instead of a second one. */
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
