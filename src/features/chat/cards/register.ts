import { emoteKinds, packetKinds } from "../../../../wire/cards";
import { orderWriters } from "../../../../wire/numbers";
import { card } from "../../../link/im/cards";

card("image", () => import("./ImageCard"));
card("voice", () => import("./VoiceCard"));
card("map", () => import("./MapCard"));
card("rcnotify", () => import("./Notice"));
for (const kind of ["info", "other"] as const) card(kind, () => import("./Notice"));

for (const kind of ["phone", "live"] as const) card(`text/${kind}`, () => import("./call/CallCard"));
for (const kind of emoteKinds) card(`text/${kind}`, () => import("./EmoteCard"));
card("text/gift", () => import("./gift/GiftCard"));
for (const kind of packetKinds) card(`text/${kind}`, () => import("./PacketCard"));
card("text/game", () => import("./game/GameCard"));
card("info/game.response", () => import("./game/ResponseNotice"));
card("text/greet", () => import("./invites/GreetCard"));
card("text/invite_room", () => import("./invites/RoomCard"));
card("text/invite_fleet", () => import("./invites/FleetCard"));

for (const kind of ["normal", "private", "private_invite"] as const)
  card(`text/true_word_${kind}`, () => import("./truth/QuestionCard"));
for (const kind of ["answer", "open"] as const) card(`text/true_word_${kind}`, () => import("./truth/SaidCard"));

for (const kind of ["auto-chat", "auto-chat-answer"] as const) card(`text/${kind}`, () => import("./helpDesk/TopicsCard"));
card("text/auto-chat-user-service", () => import("./helpDesk/AgentCard"));
card("text/auto-chat-vote", () => import("./helpDesk/VoteCard"));

card("text/order", () => import("./orders/AskCard"));
for (const uid of orderWriters.notices) card(`from/${uid}`, () => import("./orders/NoticeCard"));
for (const uid of orderWriters.offers) card(`from/${uid}`, () => import("./orders/GrabCard"));
