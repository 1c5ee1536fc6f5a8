/*
 * Connects the two invitation requests to `invitations.ts`. A new card is noted as issued to the
 * inviter, and cards of the type "game" are checked with `isIssuedExtra`.
 */
import { api, ReplyWithExtras } from "../../server/api";
import { accounts } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { chatGames } from "../chat/chatGames";
import { isIssuedExtra, noteIssuedExtra, registerSendableExtra } from "../chat/kinds";
import { mayReach } from "../chat/rules";
import { answerInvitation, inviteToDuel } from "./invitations";

registerSendableExtra("game", isIssuedExtra);

api("game/invite", ({ me, form: { targetId, gameId, rid } }) => {
  const peer = accounts.get(targetId);
  if (!peer || peer === me || !mayReach(me, peer.uid)) throw new Refusal("暂时无法邀请对方");
  const extra = noteIssuedExtra(me.uid, inviteToDuel(me.uid, peer.uid, gameId, rid));
  return new ReplyWithExtras(undefined, { extra, name: chatGames.get(gameId)?.name ?? "" });
});

// Returns the response that counts: declining after an acceptance still gives 3.
api("game/inviteResponse", ({ me, form: { messageId, value, token } }) => ({
  messageId,
  value: answerInvitation(me, token, value),
}));
