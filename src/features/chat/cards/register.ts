import { emoteKinds, packetKinds } from "../../../../wire/cards";
import { orderCardSenders } from "../../../../wire/houseAccounts";
import { registerCard } from "../../../link/im/cards";

registerCard("image", () => import("./ImageCard"));
registerCard("voice", () => import("./VoiceCard"));
registerCard("map", () => import("./MapCard"));
registerCard("rcnotify", () => import("./Notice"));
for (const kind of ["info", "other"] as const) registerCard(kind, () => import("./Notice"));

for (const kind of ["phone", "live"] as const) registerCard(`text/${kind}`, () => import("./call/CallCard"));
for (const kind of emoteKinds) registerCard(`text/${kind}`, () => import("./EmoteCard"));
registerCard("text/gift", () => import("./gift/GiftCard"));
for (const kind of packetKinds) registerCard(`text/${kind}`, () => import("./PacketCard"));
registerCard("text/game", () => import("./game/GameCard"));
registerCard("info/game.response", () => import("./game/ResponseNotice"));
registerCard("text/greet", () => import("./invites/GreetCard"));
registerCard("text/invite_room", () => import("./invites/RoomCard"));
registerCard("text/invite_fleet", () => import("./invites/FleetCard"));

for (const kind of ["normal", "private", "private_invite"] as const)
  registerCard(`text/true_word_${kind}`, () => import("./truth/QuestionCard"));
for (const kind of ["answer", "open"] as const) registerCard(`text/true_word_${kind}`, () => import("./truth/SaidCard"));

for (const kind of ["auto-chat", "auto-chat-answer"] as const)
  registerCard(`text/${kind}`, () => import("./helpDesk/TopicsCard"));
registerCard("text/auto-chat-user-service", () => import("./helpDesk/AgentCard"));
registerCard("text/auto-chat-vote", () => import("./helpDesk/VoteCard"));

registerCard("text/order", () => import("./orders/AskCard"));
for (const uid of orderCardSenders.notices) registerCard(`from/${uid}`, () => import("./orders/NoticeCard"));
for (const uid of orderCardSenders.offers) registerCard(`from/${uid}`, () => import("./orders/GrabCard"));
