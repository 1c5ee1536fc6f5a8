import { api, Reply } from "../../server/api";
import { accounts } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { answerTopic, callPerson, vote, voteOf } from "../help/desk";
import { search } from "../help/knowledge";
import { games } from "./games";
import { answerInvitation, invite } from "./invitations";
import { asWritten, peopleSend, writeFor } from "./kinds";
import { mayReach } from "./rules";

peopleSend("game", asWritten);

api("game/invite", ({ me, form: { targetId, gameId, rid } }) => {
  const peer = accounts.get(targetId);
  if (!peer || peer === me || !mayReach(me, peer.uid)) throw new Refusal("暂时无法邀请对方");
  const extra = writeFor(me.uid, invite(me.uid, peer.uid, gameId, rid));
  return new Reply(undefined, { extra, name: games.get(gameId)?.name ?? "" });
});

api("game/inviteResponse", ({ me, form: { messageId, value, token } }) => ({
  messageId,
  value: answerInvitation(me, token, value),
}));

api("auto/list", ({ form: { keyword } }) => new Reply(search(keyword), { keyword }));
api("auto/reply", ({ me, form: { service, id } }) => answerTopic(me.uid, service, id));
api("auto/service", ({ me, form: { service, token } }) => callPerson(me.uid, service, token));
api("auto/check", ({ me, form: { uuid } }) => voteOf(me.uid, uuid));
api("auto/vote", ({ me, form: { uuid, ok } }) => vote(me.uid, uuid, ok));
