import deployment from "../../../wire/deployment.json";
import { houseAccounts, isSystemUser } from "../../../wire/houseAccounts";
import { accountRelations } from "../../world/accountRelations";
import { accounts, isSimulated } from "../../world/accounts";
import { scheduleBots } from "../../world/botSchedule";
import { now } from "../../world/clock";
import { persistentMap, tryTransaction } from "../../world/kept";
import { seededRandom } from "../../world/seededRandom";
import { groups } from "../chat/groups";
import { messageLog, type StoredMessage } from "../chat/messageLog";
import { sendMessage, systemSenderUid } from "../chat/messages";
import { greetFromHelpDesk } from "../help/desk";
import { roomTalkSlots } from "../room/roomTalkSlots";
import { answerSmallTalk, startSmallTalk, urgencyOf } from "../talk/smallTalk";
import { answerTo, expectsAnswer } from "./answersLife";
import { sendBotCard } from "./gesturesLife";

/** Messages that a simulated friend has received and not yet answered. */
interface Letters {
  friend: number;
  /** The ids of the messages, oldest first. */
  got: string[];
  isRead: boolean;
}

const letters = persistentMap<string, Letters>("letters");
/** How many intervals of `moment` milliseconds pass before the friend reads, and then before he writes. */
const waits = new Map<string, number>();
const moment = 500;

/** Whether a message is about a call or an order. These get no reply here, because other code handles them. */
const isDeed = ({ content }: StoredMessage) => /"type":"(phone|order)"/.test(content.extra ?? "");

/** The simulated person who replies. In a group only urgent messages always get a reply. */
function readerOf({ type, to, from, messageUId, content }: StoredMessage): number | undefined {
  if (type === "private") return isSimulated(to) ? to : undefined;
  const { next, pickFrom } = seededRandom(messageUId);
  const friends = groups.members(to).filter((uid) => uid !== from && isSimulated(uid));
  return next() < 0.7 || urgencyOf(content.content ?? "") ? pickFrom(friends) : undefined;
}

messageLog.onSent((sent) => {
  const { type, from, to, messageUId } = sent;
  const friend = from === systemSenderUid || isSimulated(from) || isDeed(sent) ? undefined : readerOf(sent); // notices get no reply
  if (!friend) return;
  const key = `${type} ${from} ${to}`;
  const old = letters.get(key);
  // A friend who has read the earlier messages sees new ones sooner. Each message restarts the wait, so that the user can
  // finish.
  waits.set(key, old?.isRead ? 2 : seededRandom(messageUId).int(2, 8));
  letters.set(key, { friend, got: [...(old?.got ?? []).slice(-20), messageUId], isRead: false });
});

/** The next message to answer: first those that need a response of their own, then the last of the most urgent ones. */
function nextOf(got: string[]): StoredMessage | undefined {
  const sent = got.flatMap((uid) => messageLog.get(uid) ?? []).filter(({ objectName }) => objectName !== "RC:RcNtf");
  const urgencies = sent.map(({ content }) => urgencyOf(content.content ?? ""));
  return sent.find(expectsAnswer) ?? sent[urgencies.lastIndexOf(Math.max(...urgencies))];
}

/** Replies with small talk. If the chosen reply needs a card that cannot be sent now, chooses another one. */
function talkBack(friend: number, to: number, words: string, isPrivate: boolean): string | undefined {
  const who = accounts.get(friend);
  const said = who && answerSmallTalk(who, to, words, { isPrivate });
  return said?.card && !sendBotCard(friend, to, said.card) ? talkBack(friend, to, words, false) : said?.text;
}

function write(friend: number, sent: StoredMessage) {
  const { type, from, to, content } = sent;
  const isPrivate = type === "private";
  if (isPrivate && accountRelations.isEitherBlocked(from, friend)) return;
  const answer = answerTo(sent, friend) ?? talkBack(friend, from, content.content ?? "", isPrivate);
  if (answer) sendMessage(friend, isPrivate ? from : { group: to }, answer);
}

/** Takes the next step: first the friend reads, then he writes. */
function goOn(key: string, letter: Letters) {
  const { friend, got, isRead } = letter;
  const sent = nextOf(got);
  if (!sent) return void letters.delete(key);
  if (!isRead) {
    if (sent.type === "private") tryTransaction(() => messageLog.receipt(friend, sent.from, now()));
    letter.isRead = true;
    waits.set(key, seededRandom(`${sent.messageUId} writing`).int(3, 9));
    return;
  }
  const rest = expectsAnswer(sent) ? got.filter((uid) => uid !== sent.messageUId) : [];
  if (rest.length) letter.got = rest;
  else letters.delete(key);
  waits.set(key, 4);
  tryTransaction(() => write(friend, sent));
}

scheduleBots(moment, () => {
  for (const [key, letter] of letters) {
    const wait = (waits.get(key) ?? 0) - 1;
    waits.set(key, wait);
    if (wait <= 0) goOn(key, letter);
  }
});

/** Welcomes a new user with messages of the service and of his first friends. */
function receive(uid: number) {
  sendMessage(
    systemSenderUid,
    uid,
    `欢迎来到 ${deployment.appName}！找个房间坐下来，和大家打个招呼吧。这里的人大多是模拟的，只会简单聊几句。`,
  );
  const friends = accountRelations.friends(uid).filter(isSimulated).slice(0, 3);
  for (const friend of friends) {
    const who = accounts.get(friend);
    const hello = who && startSmallTalk(who, uid, "新来的", roomTalkSlots(friend, uid));
    if (hello) sendMessage(friend, uid, hello.text);
  }
  const [first, second, third] = friends;
  if (first) sendBotCard(first, uid, "greet");
  if (second) sendBotCard(second, uid, "gift");
  if (third) sendBotCard(third, uid, "room");
  if (!messageLog.knows(uid, houseAccounts.adviser)) greetFromHelpDesk(uid, houseAccounts.adviser);
}

/** Welcomes new users once they have a name. */
scheduleBots(2000, () => {
  for (const { uid, simulated, role } of accounts.all.values()) {
    if (!simulated && role !== 0 && !isSystemUser(uid) && !messageLog.knows(uid, systemSenderUid))
      tryTransaction(() => receive(uid));
  }
});
