import { accountRelations } from "./accountRelations";
import { type AccountRole, accounts } from "./accounts";
import lines from "./people.txt?raw";
import { seededRandom } from "./seededRandom";

const servants: Record<string, number[]> = {
  "系统通知|pet/1f514.webp": [0],
  "活动公告|pet/1f4e3.webp": [15],
  "派单消息|pet/1f6ce-fe0f.webp": [21],
  "订单通知|pet/1f4cb.webp": [14],
  "在线客服|pet/1f3a7.webp": [1, 2, 3, 9, 10, 11, 12, 13, 16, 17, 18, 19, 20, 22],
};

for (const [line, numbers] of Object.entries(servants)) {
  const [name = "", icon = ""] = line.split("|");
  for (const number of numbers) accounts.create({ uid: 100000000 + number, name, icon, birthday: "", sign: "官方账号" });
}

/** The simulated people. Each row: sex, name, signature, and sometimes a picture that suits the name. */
export const simulatedPeople = lines
  .trim()
  .split("\n")
  .map((line, index) => {
    const [name = "", sign = "", icon] = line.slice(2).split("|");
    const { int, next } = seededRandom(name);
    const rich = next() ** 4; // gives many people little, and a few much
    const uid = 110000007 + index * 7919;
    return accounts.create({
      uid,
      name,
      sign,
      icon: icon ?? `face/${line[0]}${uid}.webp`,
      sex: line[0] === "m" ? 1 : 2,
      birthday: `${int(1992, 2007)}-${`${int(1, 13)}`.padStart(2, "0")}-${`${int(1, 29)}`.padStart(2, "0")}`,
      role: (index % 4 < 2 ? 3 : 1) as AccountRole, // men and women alternate in the list, so this gives companions of both sexes
      money: Math.round(rich * 2_000_000),
      paid: Math.round(rich * 9_000_000),
      vip: Math.round(rich * 60),
      title: Math.round(rich * 5),
      simulated: true,
    });
  });

/** An account for trying the app as a new user, with a few fans and some coins. */
const newcomer = accounts.create({
  uid: 200000001,
  name: "小满",
  icon: "face/f200000001.webp",
  sign: "第一次来，请多关照",
  sex: 2,
  birthday: "2001-05-21",
  mobile: "13800138000",
  money: 66600,
});

const day = 86_400_000;
const start = Date.parse("2025-02-01"); // a fixed date, so that the relations are the same after each restart
for (const { uid } of simulatedPeople) {
  const { pickFrom, int, next } = seededRandom(uid);
  for (let number = int(4, 14); number > 0; number--) {
    const other = pickFrom(simulatedPeople).uid;
    const since = start + int(0, 80) * day;
    accountRelations.follow(uid, other, since);
    if (next() < 0.6) accountRelations.follow(other, uid, since + int(1, 9) * day);
  }
}
for (const { uid } of simulatedPeople.slice(0, 6)) accountRelations.follow(uid, newcomer.uid, start + 89 * day);
for (const { uid } of simulatedPeople.slice(0, 3)) accountRelations.follow(newcomer.uid, uid, start + 89 * day);
