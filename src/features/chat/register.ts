import { getManager, registerManager } from "../../base/managers";
import { Session } from "../../base/Session";
import { card } from "../../link/im/cards";
import type { ConversationType } from "../../link/im/Rongcloud";
import { screen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

export interface Place {
  type: ConversationType;
  targetId: number;
  title: string;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/userChat": { args: Place };
  }
}

screen("/userChat", () => import("./screen/ChatScreen"), {
  link: ({ type, targetId, title }) => `/userChat/${type}/${targetId}/${encodeURIComponent(title)}`,
  args(path) {
    const [, type, id, title = ""] = /^\/userChat\/(private|group)\/(\d+)\/?([^/]*)$/.exec(path) ?? [];
    return type ? { type: type as ConversationType, targetId: Number(id), title: decodeURIComponent(title) } : undefined;
  },
});

/** The same conversation comes to the top again rather than twice. */
async function openUserChatScreen(place: Place) {
  if (!Session.isLogined) return void getManager("login").show({ next: () => openUserChatScreen(place) });
  const open = stack.entries.filter(({ name, args }) => name === "/userChat" && (args as Place).targetId === place.targetId);
  await stack.push("/userChat", place, open);
}

registerManager("chat", { openUserChatScreen: ({ type, targetId, title }) => openUserChatScreen({ type, targetId, title }) });

card("image", () => import("./cards/ImageCard"), "[图片]");
card("voice", () => import("./cards/VoiceCard"), "[语音]");
card("map", undefined, "[位置]");
card("rcnotify", () => import("./cards/Notice"), "[消息撤回]");
card("info", () => import("./cards/Notice"));
