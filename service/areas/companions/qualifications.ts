import type { CertificateCategory } from "../../../wire/certificates";
import { skillGroups } from "./services";
import { skillLevels, skills } from "./skills";

/** Skills with their descriptions and conditions. */
const texts = `
声优陪聊|用声音陪对方聊天、念台词、讲故事，不露脸也可以。|普通话清楚，录音没有杂音，能连续聊半小时。
王者荣耀|陪玩家打排位或娱乐局，语音沟通，先说好分路。|段位不低于星耀，近三十场胜率不低于五成。
哄睡|在睡前陪对方安静下来：讲故事、念书，或者只是静静陪着。|声音轻缓，晚上十点以后能接单。
你画我猜|和对方组队画画、猜词，气氛比分数重要。|熟悉玩法，能语音。
狼人杀|带对方进局，讲规则、盘逻辑，不场外。|玩过五十局以上，发言有条理。
和平精英|陪玩家组队，报点、救援、分物资，语音沟通。|段位不低于皇冠，能稳定在线一小时。
点歌|唱对方点的歌，可以提前约好曲目。|至少能完整唱二十首歌，录音里请清唱一段。
情感电台|听对方说话，放一首歌，说几句真心话。|有耐心，不评判，不打听隐私。`;

const facts = new Map(
  texts
    .trim()
    .split("\n")
    .map((line) => {
      const [name = "", description = "", cond = ""] = line.split("|");
      return [name, { description, cond }] as const;
    }),
);

const isGame = (cid: number) => skillGroups[0]?.skills.includes(cid) ?? false;

/** Whether an application needs a cover picture. For voice skills the avatar is enough. */
export const needsCover = isGame;

const common = {
  audio_need: 1,
  audio_description: "用十秒左右介绍自己和你的技能，周围请安静",
};
const forGames = {
  levels: skillLevels.flatMap((title, id) => (title ? { id: `${id}`, title } : [])),
  level: 1,
  game_id_need: 1,
  cover_description: "本人清晰照一张，不含文字和二维码",
  example: "life/f110015845-2.webp",
};

/** The skills that users can apply for, each group after its heading. */
export const qualifications: CertificateCategory[] = skillGroups.flatMap(({ cid: pid, name, skills: numbers }) => [
  { cid: pid, pid: 0, name },
  ...numbers.map((cid) => {
    const name = skills.get(cid)?.name ?? "";
    return { cid, pid, name, icon: `skill/${cid}.webp`, ...facts.get(name), ...common, ...(isGame(cid) && forGames) };
  }),
]);

export const qualificationFor = (cid: number) => qualifications.find((one) => one.pid > 0 && one.cid === cid);
