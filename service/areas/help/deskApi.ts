import { houseAccounts } from "../../../wire/houseAccounts";
import { api, ReplyWithExtras } from "../../server/api";
import { acceptAgent } from "./agentChats";
import { answerRatingOf, answerTopic, rateAnswer } from "./desk";
import { searchTopics } from "./knowledge";

api("auto/list", ({ form: { keyword, service } }) => {
  const asks = service !== houseAccounts.suggestions;
  return new ReplyWithExtras(asks ? searchTopics(keyword) : [], { keyword });
});
api("auto/reply", ({ me, form: { service, id } }) => answerTopic(me.uid, service, id));
api("auto/service", ({ me, form: { service, token } }) => acceptAgent(me.uid, service, token));
api("auto/check", ({ me, form: { uuid } }) => answerRatingOf(me.uid, uuid));
api("auto/vote", ({ me, form: { uuid, ok } }) => rateAnswer(me.uid, uuid, ok));
