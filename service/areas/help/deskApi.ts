import { houseAccounts } from "../../../wire/houseAccounts";
import { api, ReplyWithExtras } from "../../server/api";
import { answerTopic, voteOf, voteOnAnswer } from "./desk";
import { searchTopics } from "./knowledge";
import { callPerson } from "./person";

api("auto/list", ({ form: { keyword, service } }) => {
  const asks = service !== houseAccounts.suggestions;
  return new ReplyWithExtras(asks ? searchTopics(keyword) : [], { keyword });
});
api("auto/reply", ({ me, form: { service, id } }) => answerTopic(me.uid, service, id));
api("auto/service", ({ me, form: { service, token } }) => callPerson(me.uid, service, token));
api("auto/check", ({ me, form: { uuid } }) => voteOf(me.uid, uuid));
api("auto/vote", ({ me, form: { uuid, ok } }) => voteOnAnswer(me.uid, uuid, ok));
