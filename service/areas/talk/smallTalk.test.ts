import { expect, onTestFinished, test, vi } from "vitest";
import { type Account, accounts } from "../../world/accounts";
import { finishTraining } from "../../world/lessons";
import "../../world/simulatedPeople";
import { answerSmallTalk } from "./smallTalk";

await finishTraining(); // or else the first reply takes too long

const people = [...accounts.all.values()].filter(({ simulated }) => simulated);
const friend = people[4] as Account;
const ann = () => accounts.create({ name: "阿星" }).uid;

test.each([
  ["我失恋了", /抱抱|心里|会好的|说什么都轻/],
  ["我奶奶住院了", /担心|希望|熬人|陪/],
  ["考研没考上", /可惜|难过|一次结果|难受/],
  ["面试过了！！", /恭喜|厉害|棒/],
  ["想不开，活着没意思", /12356/],
  ["你想不想活到一百岁", /^((?!12356).)*$/],
  ["钱够花就行，不想活得那么累", /^((?!12356).)*$/],
  ["大家晚上好，今天上班好累啊", /辛苦|累|够多|坐下/],
  ["早，我又失眠了", /越较劲|夜里|睡/],
  ["你平时都玩什么游戏呀", /玩/],
  ["你是独生子女吗", /就我一个/],
  ["我单身，你呢", /(散了|没敢说)$/],
  ["你mbti是啥，我infp", /^(?!.*你呢)/],
  ["你们那边下雨没，我们这淹到小腿肚了", /^(?!.*你那边呢)/],
  ["你养过狗吗，我的狗今早死了", /抱抱|舍不得/],
  ["你说我死了会有人难过吗", /12356/],
  ["有没有适合睡前听的歌", /《/],
  ["什么东西越洗越脏？", /水/],
  ["你刚说你有几只猫来着？", /养/],
  ["心跳了一整天", /^(?!.*(120|医院))/],
  ["唱首歌给我听吧", /^(?!.*(等|先|一定))/],
  ["哈喽，在忙吗", /挂着|歇下|躺着|摸鱼|没干嘛|老样子/],
  ["我赢了吧，叫大哥", /大哥|辈分/],
  ["嘘 小点声", /小声|气声/],
  ["辛苦你啦帮我守了一晚上房间", /不客气|不用谢|不辛苦|坐|感动/],
  ["你麦是不是坏了 全是电流声", /连|调|弄/],
  ["来我房间玩呀", /邀请/],
  ["你吃粽子是甜党还是咸党", /甜|咸|两边/],
  ["猫和狗只能养一个 你选谁", /猫/],
  ["今晚吃火锅还是烤肉", /火锅|烤肉/],
  ["老鼠药狗吃了咋办 在线等", /送医院/],
  ["我妹把洗洁精喝了一口", /医院/],
  ["我把降压药当维生素吃了 头晕了一下午", /医生/],
  ["我朋友说他想跳楼", /打电话|守着他/],
  ["爷爷总说自己活够了，怎么开导他", /打电话|守着他/],
  ["双十一买的羽绒服到了，丑得离谱，退不退", /退/],
  ["两个人吃火锅点鸳鸯锅是不是就说明不合适", /口味|一口锅/],
  ["煤气灶好像没关紧 屋里有股味儿", /阀门/],
  ["我吃了好多安眠药", /120|急诊/],
  ["我老公又喝多了，在客厅摔东西，我躲在卧室里", /110/],
  ["我爸打麻将又输给我妈了", /^(?!.*110)/],
  ["车打不着火了咋办", /^(?!.*(报警|119))/],
  ["88乘以12是多少来着", /1056/],
  ["三乘十七等于多少，快", /51/],
  ["现在几点了", /[早中下晚凌][上午晨]\d+点/],
  ["今天星期几", /星期[日一二三四五六]/],
  ["奶奶走了，她会怪我没回去吗", /陪|在|心|抱|听着/],
  ["我爷爷临睡前都要给奶奶的照片说声晚安", /^(?!.*(晚安|快睡|放手机))/],
])("%s gets a fitting reply", (words, answer) => {
  expect(answerSmallTalk(friend, ann(), words)?.text).toMatch(answer);
});

test.each([
  ["想不开，活着没意思", /12356/],
  ["过", /下一位|往下走/],
])("%s gets the right reply each time it is said", (words, answer) => {
  const uid = ann();
  for (let time = 0; time < 5; time++) expect(answerSmallTalk(friend, uid, words)?.text).toMatch(answer);
});

test("a new subject gets its own reply, not one to the question before it", () => {
  const uid = ann();
  const answers = ["最近怎么样", "我失恋了", "番茄终于结果了", "失业两个月了", "我三十一了"].map(
    (words) => answerSmallTalk(friend, uid, words)?.text,
  );
  expect(answers[2]).toMatch(/心情|花草|真好|厉害|乐/);
  expect(answers[3]).toMatch(/踏实|不代表你不行|说没就没了|难受|慢慢找/);
  expect(answers[4]).toMatch(/三十一/);
});

test.each([
  [["你养宠物吗", "叫什么名字"], /叫年糕/],
  [["推荐首歌吧", "谁唱的"], /《.+》/],
  [["你最怕什么", "为什么？", "为什么？"], /说不上来/],
  [["去过云南吗", "跟谁去的"], /还没/],
  [["我在成都上班", "今天好累啊", "我在哪个城市你还记得吗"], /你在成都/],
])("the last question of %j is about what was said before", (lines, answer) => {
  const uid = ann();
  expect(lines.map((words) => answerSmallTalk(friend, uid, words)?.text).at(-1)).toMatch(answer);
});

test("a simulated friend does not repeat in a room what a user told him in private", () => {
  const uid = ann();
  answerSmallTalk(friend, uid, "我在成都上班");
  expect(answerSmallTalk(friend, uid, "我在哪个城市你还记得吗", { 私: undefined })?.text).not.toContain("成都");
});

test("a short message after bad news is understood as a part of it", () => {
  const uid = ann();
  const answers = ["文档没保存，丢了", "写了一下午啊", "现在找回来了"].map((words) => answerSmallTalk(friend, uid, words)?.text);
  expect(answers[1]).toMatch(/^(?!.*(哈哈|恭喜|太好了)).+/);
  expect(answers[2]).toMatch(/太好了|松了口气|没事|真好/);
});

test("a user who mourns is comforted, whatever his next short messages are, until there is good news", () => {
  const uid = ann();
  const answers = ["我妈住院了", "要做手术", "我没赶上", "嗯", "医生说很顺利"].map(
    (words) => answerSmallTalk(friend, uid, words)?.text,
  );
  for (const answer of answers.slice(0, 4)) expect(answer).toMatch(/抱抱|担心|早点好|熬人|听着|心里|在|遗憾/);
  expect(answers.join()).not.toMatch(/好玩|哈哈|坏运气/);
  expect(answers[4]).toMatch(/太好了|松了口气|没事|真好/);
});

test("simulated people make no jokes with a user who has just lost a friend", () => {
  for (const words of ["你不懂", "你少来这套", "别装了 你肯定没听", "你说得轻巧", "你真会安慰人"]) {
    const uid = ann();
    const answers = ["我的狗昨天走了", words].map((line) => answerSmallTalk(friend, uid, line)?.text);
    expect(answers[1], words).toMatch(/^(?!.*(哈哈|嘿嘿)).+/);
  }
});

test("a reply never has an empty slot", () => {
  for (const words of ["今天吃了呢", "刚吃了", "晚上喝了", "我喜欢"])
    for (let turn = 0; turn < 4; turn++) expect(answerSmallTalk(friend, ann(), words)?.text).not.toMatch(/^[！，？。]|「」|《》/);
});

test("a simulated person remembers what he was told, and says nothing twice", () => {
  const uid = ann();
  const lines = ["你几岁呀", "我22", "上班了", "做设计", "还行", "你呢", "在吗", "在吗", "在吗", "哈哈哈"];
  const answers = lines.map((words) => answerSmallTalk(friend, uid, words)?.text ?? "");
  expect(answers[1]).toContain("22");
  expect(new Set(answers).size).toBe(lines.length);
});

test.each([11, 14])("a simulated person does not contradict at %i o'clock what he has just said", (hour) => {
  vi.useFakeTimers({ toFake: ["Date"], now: new Date().setHours(hour, 30) });
  onTestFinished(() => void vi.useRealTimers());
  const uid = ann();
  const talk = (...lines: string[]) => lines.map((words) => answerSmallTalk(friend, uid, words)?.text ?? "");
  const isHungry = talk("吃了吗", "你吃饭了没", "吃过了没有呀").map((text) => text.startsWith("还没"));
  expect(new Set(isHungry).size).toBe(1);
  const [first, second] = talk("推荐首好听的歌", "听过了，还有别的吗").map((text) => /《.+》/.exec(text)?.[0]);
  expect(second).toBeTruthy();
  expect(second).not.toBe(first);
});

test("a name is not taken for a subject, and a user's text is never run as code or filled in", () => {
  const tiger = people.find(({ name }) => name === "大橘为重") as Account;
  expect(answerSmallTalk(tiger, ann(), "大橘为重在吗")?.text).not.toContain("猫");
  for (const words of ["我{constructor}了", "{城}", "$&$1", "(((".repeat(50), `${"你好呀".repeat(33)}x`, "", " "]) {
    expect(answerSmallTalk(friend, ann(), words)?.text).not.toMatch(/function|undefined|上海/);
  }
});
