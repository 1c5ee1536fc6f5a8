import type { HelpTopicCard, TopicsExtra } from "../../../wire/cards";
import { houseAccounts } from "../../../wire/houseAccounts";
import { now } from "../../world/clock";
import { DiskTable } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { messageLog, type StoredMessage } from "../chat/messageLog";
import { sendMessage } from "../chat/messages";
import { hasAgent, offerAgent, startAgentChat } from "./agentChats";
import { containsIdNumber } from "./endYouthModeByProof";
import { isHelpDesk } from "./helpDesk";
import { answerFor, findTopic, otherTopics } from "./knowledge";

const votes = new DiskTable<"yes" | "no">("deskVotes");

function offer(
  uid: number,
  desk: number,
  content: string,
  list: HelpTopicCard[],
  type: TopicsExtra["type"] = "auto-chat-answer",
) {
  sendMessage(desk, uid, { content, extra: JSON.stringify({ type, list } satisfies TopicsExtra) });
}

export const greetFromHelpDesk = (uid: number, desk: number) =>
  offer(uid, desk, "你好，我是在线客服。遇到问题可以直接问我，也可以看看大家常问的：", otherTopics(), "auto-chat");

export function answerTopic(uid: number, desk: number, id: number) {
  const answer = answerFor(id);
  if (!answer || !isHelpDesk(desk)) throw new Refusal("这个问题已经下线了");
  offer(uid, desk, answer, otherTopics(id));
}

messageLog.onSent((sent: StoredMessage) => {
  const { type, from, to, content } = sent;
  if (type !== "private" || !isHelpDesk(to)) return;
  messageLog.receipt(to, from, now());
  const text = content.content ?? "";
  const hasPapers = containsIdNumber(text);
  if (hasPapers) messageLog.recall(sent); // hides the identity number, which a child could read in the chat
  if (hasAgent(from, to)) return;
  if (hasPapers) return startAgentChat(from, to, text);
  if (text.includes("人工")) return startAgentChat(from, to);
  if (to === houseAccounts.suggestions) return void sendMessage(to, from, "收到了，谢谢你。这里只收建议，需要帮忙请发送“人工”。");
  const topic = findTopic(text);
  if (topic?.answer) return offer(from, to, topic.answer, otherTopics(topic.id));
  if (topic) return startAgentChat(from, to, text);
  offer(from, to, "这个我还不会回答。也许这些能帮到你：", otherTopics());
  offerAgent(from, to);
});

const voteCard = (uid: number, uuid: string) => {
  const sent = messageLog.get(uuid);
  if (sent?.to !== uid || !sent.content.extra?.includes('"auto-chat-vote"')) throw new Refusal("这次评价已经失效");
  return uuid;
};

export const answerRatingOf = (uid: number, uuid: string) => votes.get(voteCard(uid, uuid));
export const rateAnswer = (uid: number, uuid: string, isGood: boolean) => votes.put(isGood ? "yes" : "no", voteCard(uid, uuid));
