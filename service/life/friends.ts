import type { GameExtra } from "../../wire/cards";
import type { Content, TrueWord } from "../../wire/im";
import { welcome } from "../im/desk";
import { respond } from "../im/invitations";
import { mail, type Sent } from "../im/mail";
import { sendMessage } from "../im/messages";
import { questions } from "../im/questions";
import { accounts } from "../world/accounts";
import { chance } from "../world/chance";
import { now } from "../world/clock";
import { relations } from "../world/relations";
import { everyNow } from "./clock";
import { answerWithGesture, gesture } from "./gestures";

const answers: [RegExp, string[]][] = [
  [/早安|早上好|^早/, ["早呀，吃早饭了吗", "早！今天也要开心"]],
  [/晚安|睡了|困/, ["晚安，做个好梦", "快睡吧，明天再聊"]],
  [/在吗|你好|^hi|hello|嗨/i, ["在的在的", "嗨，刚好有空", "在，怎么啦"]],
  [/开黑|上分|打游戏|排位|来一把/, ["来！等我两分钟上线", "我辅助贼稳，带我一个", "今晚九点，不见不散"]],
  [/唱|歌/, ["点歌吗？我今天嗓子还行", "来我房间，唱给你听"]],
  [/哈哈|笑/, ["哈哈哈哈哈", "笑死我了"]],
  [/谢|多谢/, ["客气啥", "不用谢，下次请我喝奶茶"]],
  [/[?？吗]$/, ["这个嘛，让我想想", "应该可以吧", "你猜"]],
];
const others = ["嗯嗯", "真的假的", "然后呢", "懂你", "改天一起玩呀", "有道理", "我也这么觉得"];
const toPictures = ["好看！", "这是哪儿呀", "存了存了"];
const toVoices = ["声音好好听", "再说一句嘛", "听到啦"];
const toPlaces = ["离我不远诶", "在那儿等我，我请你喝奶茶"];
const toCards = ["哈哈收到", "你好可爱", "哇，谢谢你！"];
const greetings = ["你也是新来的吗？一起玩呀", "看到你关注我啦，晚上开黑吗", "嗨，欢迎来玩"];

/** What a message carries beside its words. */
function extraOf({ extra = "null" }: Content): Partial<TrueWord & GameExtra> {
  try {
    return JSON.parse(extra) ?? {};
  } catch {
    return {};
  }
}

function answerTo({ content, messageUId, from, to }: Sent): string | Content | undefined {
  const { of, next } = chance(messageUId);
  const extra = extraOf(content);
  if (extra.answer1) {
    questions.answer(from, to);
    return { content: of([`A.${extra.answer1}`, `B.${extra.answer2}`]), extra: '{"type":"true_word_answer"}' };
  }
  const friend = accounts.get(to);
  if (extra.token && friend) {
    const accepts = next() < 0.8;
    respond(friend, extra.token, accepts);
    return accepts ? "来了来了，让你先手" : "现在走不开，晚点找你玩";
  }
  if (content.type === "image") return of(toPictures);
  if (content.type === "voice") return of(toVoices);
  if (content.type === "map") return of(toPlaces);
  if (extra.type) return of(toCards);
  if (answerWithGesture(to, from, content.content ?? "")) return undefined;
  return of(answers.find(([topic]) => topic.test(content.content ?? ""))?.[1] ?? others);
}

/** The last message of each real person to a simulated one that still wants an answer. */
const open = new Map<string, { sent: Sent; read: boolean }>();

/** Whoever is called takes the phone, or writes of it by himself. */
const isCall = ({ content }: Sent) => /"type":"phone"/.test(content.extra ?? "");

mail.onSent((sent) => {
  const toFriend = sent.type === "private" && accounts.get(sent.to)?.simulated;
  if (toFriend && !isCall(sent) && !accounts.get(sent.from)?.simulated)
    open.set(`${sent.from} ${sent.to}`, { sent, read: false });
});

// first they read, then they write
everyNow(1500, () => {
  for (const [pair, letter] of open) {
    const { from, to } = letter.sent;
    if (letter.read) {
      open.delete(pair);
      const answer = answerTo(letter.sent);
      if (answer) sendMessage(to, from, answer);
    } else {
      letter.read = true;
      mail.receipt(to, from, now());
    }
  }
});

const house = 100000000;

/** Whoever is new finds a word of the house and of the first friends. */
everyNow(2000, () => {
  for (const { uid, simulated } of accounts.all.values()) {
    if (simulated || uid < 100009998 || mail.knows(uid)) continue;
    sendMessage(house, uid, "欢迎来到 Quorin！找个房间坐下来，和大家打个招呼吧。");
    const friends = relations.friends(uid).filter((friend) => accounts.get(friend)?.simulated);
    for (const [index, friend] of friends.slice(0, 3).entries()) sendMessage(friend, uid, greetings[index] ?? "");
    const [first, second, third] = friends;
    if (first) gesture(first, uid, "greet");
    if (second) gesture(second, uid, "gift");
    if (third) gesture(third, uid, "room");
    welcome(100000016, uid);
  }
});
