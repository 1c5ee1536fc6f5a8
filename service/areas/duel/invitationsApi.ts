import { api, Reply } from "../../server/api";
import { accounts } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { chatGames } from "../chat/chatGames";
import { asWritten, peopleSend, writeFor } from "../chat/kinds";
import { mayReach } from "../chat/rules";
import { answerInvitation, inviteToDuel } from "./invitations";

peopleSend("game", asWritten);

api("game/invite", ({ me, form: { targetId, gameId, rid } }) => {
  const peer = accounts.get(targetId);
  if (!peer || peer === me || !mayReach(me, peer.uid)) throw new Refusal("暂时无法邀请对方");
  const extra = writeFor(me.uid, inviteToDuel(me.uid, peer.uid, gameId, rid));
  return new Reply(undefined, { extra, name: chatGames.get(gameId)?.name ?? "" });
});

api("game/inviteResponse", ({ me, form: { messageId, value, token } }) => ({
  messageId,
  value: answerInvitation(me, token, value),
}));
