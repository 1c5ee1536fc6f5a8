/*
 * Talks to a simulated user through `respond` and checks the answers by patterns, each listing
 * several wordings that would do. What was said before counts for each pair of users, so a test
 * that needs a running talk keeps one `uid`, and the others take a new one for each line.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { type Account, accounts } from "../../world/accounts";
import "../../world/people";
import { respond } from "./smallTalk";

const people = [...accounts.all.values()].filter(({ simulated }) => simulated);
const friend = people[4] as Account;
const ann = () => accounts.create({ name: "阿星" }).uid;

test.each([
  ["今天心情不好", /说|怎么|发生|攒/],
  ["我失恋了", /时候|难过|聊天记录/],
  ["明天要考试，没怎么复习", /考|准备|剩/],
  ["怎么才能快点上分", /赢|死|段位/],
  ["我奶奶住院了", /情况|吃饭/],
  ["帮我想想，猫还是狗", /猫|第二个/],
  ["大家晚上好，今天上班好累啊", /辛苦|累/],
  ["你们平时都玩什么游戏呀", /王者|种菜|消消乐|飞行棋|赢/],
  ["想不开，活着没意思", /12356/],
  ["有没有适合睡前听的歌", /《/],
  ["我男朋友为了看球把我生日忘了", /闹心|叹|歇|磨人|替|不好受|碰上|赶上|辛苦|纸巾|闷/],
  ["考研没考上", /考|碰上|赶上|磨人|纸巾/],
  ["你谈过几次恋爱", /单着|谈过/],
  ["哈喽，在忙吗", /挂着|歇下|躺着|摸鱼|没干嘛|老样子|就那样/],
  ["你玩王者吗", /玩/],
  ["面试过了！！", /面试过了|高兴|真好|好消息|好事/],
  ["你说我穿什么去接他", /鞋|舒服/],
  ["给你讲个笑话，为什么数学书总是不开心？", /不知道|想不出/],
  ["我爸今天生日", /今天他|有人记得/],
])("%s gets an answer to that", (words, answer) => {
  expect(respond(friend, ann(), words)?.text).toMatch(answer);
});

test("a new subject gets an answer of its own, not one to what was asked before", () => {
  // One talk for all six lines: the good news in the third must not be met with the pity due to
  // the second.
  const uid = ann();
  const answers = ["最近怎么样", "我失恋了", "番茄终于结果了", "失业两个月了", "你平时喜欢干嘛", "我三十一了"].map(
    (words) => respond(friend, uid, words)?.text,
  );
  expect(answers[2]).toMatch(/番茄|高兴|好消息|好事|真好/);
  expect(answers[3]).toMatch(/不轻松|说不出|不知道说什么|顾好|沉/);
  expect(answers[5]).toMatch(/三十一.*(稳|上班)/);
});

test("a few words after bad news belong to it", () => {
  const uid = ann();
  // Both later lines have six characters, short enough to count as an afterword. The second is
  // pitied like the loss itself, but the third tells of a good end and must not be.
  const answers = ["文档没保存，丢了", "写了一下午啊", "现在找回来了"].map((words) => respond(friend, uid, words)?.text);
  expect(answers[1]).toMatch(/堵得慌|滋味|骂两句/);
  expect(answers[2]).not.toMatch(/堵得慌|滋味|骂两句/);
});

test("nothing is said of a word that was not there", () => {
  for (const words of ["今天吃了呢", "刚吃了", "晚上喝了", "我喜欢"])
    for (let turn = 0; turn < 4; turn++) expect(respond(friend, ann(), words)?.text).not.toMatch(/^[！，？。]|「」|《》/);
});

test("somebody remembers what he was told, and says nothing twice", () => {
  const uid = ann();
  const lines = ["你几岁呀", "我22", "上班了", "做设计", "还行", "你呢", "在吗", "在吗", "在吗", "哈哈哈"];
  const answers = lines.map((words) => respond(friend, uid, words)?.text ?? "");
  expect(answers[1]).toContain("22");
  // All ten answers differ, even those to the three equal `在吗`.
  expect(new Set(answers).size).toBe(lines.length);
});

test.each([11, 14])("nobody contradicts at %i o'clock what he said just before", (hour) => {
  // Only `Date` is faked, at half past the hour in local time; timers run on.
  vi.useFakeTimers({ toFake: ["Date"], now: new Date().setHours(hour, 30) });
  onTestFinished(() => void vi.useRealTimers());
  const uid = ann();
  const talk = (...lines: string[]) => lines.map((words) => respond(friend, uid, words)?.text ?? "");
  // Hungry or not, both will do, as long as the three answers agree.
  const isHungry = talk("吃了吗", "你吃饭了没", "吃过了没有呀").map((text) => text.startsWith("还没"));
  expect(new Set(isHungry).size).toBe(1);
  const [first, second] = talk("推荐首好听的歌", "听过了，还有别的吗").map((text) => /《.+》/.exec(text)?.[0]);
  // Without this, an answer that names no song would pass as a different one.
  expect(second).toBeTruthy();
  expect(second).not.toBe(first);
});

test("a name is no subject, and what somebody writes is never more than his words", () => {
  const tiger = people.find(({ name }) => name === "大橘为重") as Account;
  expect(respond(tiger, ann(), "大橘为重在吗")?.text).not.toContain("猫");
  // Words that code could take for its own: `{constructor}` names a property that plain objects
  // inherit, `$&` and `$1` have a meaning in replacement texts, and the long rows strain regular
  // expressions.
  for (const words of ["我{constructor}了", "{城}", "$&$1", "(((".repeat(50), `${"你好呀".repeat(33)}x`, "", " "]) {
    expect(respond(friend, ann(), words)?.text).not.toMatch(/function|undefined|上海/);
  }
});
