import { randomBytes } from "node:crypto";
import type { AgentExtra, Topic, TopicsExtra, VoteExtra } from "../../../wire/cards";
import { houseAccounts } from "../../../wire/numbers";
import { now } from "../../world/clock";
import { kept, Shelf } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { mail, type Sent } from "../chat/mail";
import { sendMessage } from "../chat/messages";
import { isHelpDesk } from "./helpDesk";
import { answerFor, others, search } from "./knowledge";

/** With whom somebody talks: the key that calls a person, and how often that one has answered; -1 before he came. */
interface Talk {
  token: string;
  answers: number;
}

const talks = kept<string, Talk>("deskTalks");
const votes = new Shelf<"yes" | "no">("deskVotes");
const talkOf = (uid: number, desk: number) => talks.get(`${uid} ${desk}`);

function offer(uid: number, desk: number, content: string, list: Topic[], type: TopicsExtra["type"] = "auto-chat-answer") {
  sendMessage(desk, uid, { content, extra: JSON.stringify({ type, list } satisfies TopicsExtra) });
}

export const welcome = (uid: number, desk: number) =>
  offer(uid, desk, "你好，我是在线客服。遇到问题可以直接问我，也可以看看大家常问的：", others(), "auto-chat");

export function answerTopic(uid: number, desk: number, id: number) {
  const answer = answerFor(id);
  if (!answer || !isHelpDesk(desk)) throw new Refusal("这个问题已经下线了");
  offer(uid, desk, answer, others(id));
}

function offerPerson(uid: number, desk: number) {
  const token = randomBytes(12).toString("base64url");
  talks.add(`${uid} ${desk}`, { token, answers: -1 });
  const extra: AgentExtra = { type: "auto-chat-user-service", token };
  sendMessage(desk, uid, { content: "没有解决你的问题？可以转人工服务", extra: JSON.stringify(extra) });
}

export function callPerson(uid: number, desk: number, token: string) {
  const talk = talkOf(uid, desk);
  if (talk?.token !== token) throw new Refusal("这次对话已经结束，请重新提问");
  if (talk.answers >= 0) return;
  talk.answers = 0;
  sendMessage(desk, uid, "你好，我是客服小鹿，很高兴为你服务。请说说遇到了什么问题？");
}

/** Who asked a person waits for that one's answer. All others get one at once. */
export const hasPerson = (uid: number, desk: number) => (talkOf(uid, desk)?.answers ?? -1) >= 0;

const replies = ["好的，我帮你看一下，请稍等。", "已经帮你登记了，处理好会在这里通知你。还有别的问题吗？"];

export function speakAsPerson(uid: number, desk: number) {
  const talk = talkOf(uid, desk);
  const reply = talk && replies[talk.answers++];
  if (reply) return void sendMessage(desk, uid, reply);
  talks.delete(`${uid} ${desk}`);
  const extra: VoteExtra = { type: "auto-chat-vote", sid: talk?.token ?? "" };
  sendMessage(desk, uid, { content: "请对我们的服务进行评价", extra: JSON.stringify(extra) });
}

mail.onSent(({ type, from, to, content }: Sent) => {
  if (type !== "private" || !isHelpDesk(to)) return;
  mail.receipt(to, from, now());
  if (hasPerson(from, to)) return;
  const text = content.content ?? "";
  if (text.includes("人工")) return offerPerson(from, to);
  if (to === houseAccounts.suggestions) return void sendMessage(to, from, "谢谢你的建议！我们会认真看每一条。");
  const found = search(text, 3);
  if (found.length) return offer(from, to, "你想问的是不是这些？", found);
  offer(from, to, "这个问题我还不会。也许这些能帮到你：", others());
  offerPerson(from, to);
});

const voteCard = (uid: number, uuid: string) => {
  const sent = mail.get(uuid);
  if (sent?.to !== uid || !sent.content.extra?.includes('"auto-chat-vote"')) throw new Refusal("这次评价已经失效");
  return uuid;
};

export const voteOf = (uid: number, uuid: string) => votes.get(voteCard(uid, uuid));
export const vote = (uid: number, uuid: string, isGood: boolean) => votes.put(isGood ? "yes" : "no", voteCard(uid, uuid));
