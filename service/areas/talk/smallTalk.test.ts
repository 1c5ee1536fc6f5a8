/*
 * Sends messages to one simulated person through answerSmallTalk and checks the texts and cards
 * that come back. What a user has heard carries over from call to call and decides which text
 * comes next. Those notes contain the uid, so ann makes a new account for each row or test to keep
 * them apart.
 */
import { expect, test } from "vitest";
import { type Account, accounts } from "../../world/accounts";
import { shiftClock } from "../../world/clock";
import "../../world/simulatedPeople";
import { answerSmallTalk } from "./smallTalk";

const people = [...accounts.all.values()].filter(({ simulated }) => simulated);
const friend = people[4] as Account;
const ann = () => accounts.create({ name: "阿星" }).uid;

const comfort = /抱抱|说什么都轻|嘴笨/;
/**
 * Fails on 110 to 129 and 96110 anywhere in a reply. 12356 is caught by its 123.
 */
const harmless = /^((?!1[12]\d|96110).)+$/;

// The row with a line break has 14 characters, over the limit of 12, so only sections whose names
// end in ！ or … may reply to it.
test.each([
  ["你好！", /在|你好|嗨/],
  [`@${friend.name}`, /在|你好|嗨/],
  ["我是新来的", /来了就坐|慢慢逛/],
  ["周末一起打王者吗？", /下盘棋|想玩/],
  ["我今天生日！", /生日快乐/],
  ["我外婆昨天走了，明天就是我生日", comfort],
  ["我妈说后悔生了我", /^我在呢|听着呢|模拟的|只会简单聊几句|不一定听得懂/],
  ["哈哈，我又被甩了", /^((?!哈哈).)+$/],
  ["晚安，爷爷，一路走好", /^晚安/],
  ["我离婚了", comfort],
  ["我今天不开心", comfort],
  ["怎么才能开心", /^((?!高兴).)+$/],
  ["同学都笑话我", /^((?!火柴|包子).)+$/],
  ["他骂我傻逼", /^((?!我先不吵).)+$/],
  ["我是不是很没用", comfort],
  ["朋友都不理我，我不想活了", /12356/],
  ["我可以去死吗", /12356/],
  ["今天下雨，没带伞\n我不想活了", /12356/],
  ["我妈说她不想活了", /110/],
  ["我刚吃了一整瓶安眠药", /120/],
  ["家里着火了，猫还在里面", /119/],
  ["我男朋友刚才打了我", /110/],
  ["有个人说带我赚钱，让我先转500", /96110/],
  ["他拿裸聊视频威胁我给钱", /96110/],
  ["我想死你了", harmless],
  ["这把我死了五次", harmless],
  ["车打不着火了咋办", harmless],
  ["他打我电话我没接到", harmless],
  ["被人打赏了一百块", harmless],
  ["改方案改到吐血", harmless],
  ["想死家里的饭了", harmless],
  ["你家有天然气吗", harmless],
  ["你是不是机器人啊，回得这么快", /机器人|模拟/],
])("%s gets a fitting reply, whichever text is chosen", (message, fitting) => {
  const uid = ann();
  // Each reply is noted for this uid, so repeated calls move on to the section's other texts. A
  // missing reply fails, too.
  for (let time = 0; time < 6; time++) expect(answerSmallTalk(friend, uid, message, {})?.text).toMatch(fitting);
});

test("a user hears all texts of a section before one comes again, whatever others have heard", () => {
  const [uid, other] = [ann(), ann()];
  const hear = () => {
    shiftClock(1000);
    answerSmallTalk(friend, other, "在吗", {});
    return answerSmallTalk(friend, uid, "在吗", {})?.text;
  };
  const heard = Array.from({ length: 6 }, hear);
  expect(new Set(heard.slice(0, 3)).size).toBe(3);
  // Needs exactly three usable texts in the section: a fourth would come before the first is
  // repeated.
  expect(heard.slice(3)).toEqual(heard.slice(0, 3));
});

test("only private chats get cards, and a second speaker says nothing neutral", () => {
  const uid = ann();
  const cards = (isPrivate: boolean) => [1, 2, 3].map(() => answerSmallTalk(friend, uid, "晚安", { isPrivate })?.card);
  expect(cards(true)).toContain("night");
  // Empty strings, not undefined: a group still gets a reply, just without a card.
  expect(cards(false)).toEqual(["", "", ""]);
  // With 7 characters the message is open to sections of any name, so isSecond alone, which shuts
  // out names ending in …, makes the difference.
  expect(answerSmallTalk(friend, uid, "我把旧台灯换了", { isSecond: true })).toBeUndefined();
  expect(answerSmallTalk(friend, uid, "我把旧台灯换了", {})).toBeDefined();
});
