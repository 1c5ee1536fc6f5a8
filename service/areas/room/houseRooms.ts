import type { RoomSetup } from "./Room";
import type { RoomTopic } from "./topics";

/** Rooms of simulated hosts, some of every kind. */
export const houseRooms: [name: string, topic: RoomTopic, facts: RoomSetup][] = [
  ["深夜食堂，不聊减肥", "night", { background: "normal", description: "一碗热汤面，一群睡不着的人。" }],
  ["点歌台｜唱给你听", "music", { types: "joy", background: "music", package: 1, description: "点歌请排队，跑调不收费。" }],
  ["峡谷五排，缺辅助", "king", { type: "king", background: "king", seats: 6 }],
  ["跳机场！刚枪小队", "chook", { type: "chook", background: "pk", seats: 6 }],
  ["今晚心动信号", "love", { types: "cp-love", background: "friend", description: "先聊天，再选择，最后揭晓。" }],
  ["金牌派单厅", "order", { types: "order", background: "order", mode: "lock", reception: 1, paier: 1 }],
  ["耳朵借我一下", "night", { types: "radio", background: "radio" }],
  ["守护小电台", "music", { types: "radio-defend", background: "radio", seats: 5 }],
  ["随便坐坐，随便聊聊", "chat", { types: "auto", background: "water", seats: 8 }],
  ["新朋友看过来", "friend", { background: "friend", seats: 8 }],
  ["排麦唱歌，先到先唱", "music", { mode: "lock", background: "music" }],
  ["双人自习室", "chat", { types: "cp", background: "water", seats: 2 }],
  ["贵宾会客厅", "friend", { property: "vip", background: "order" }],
  ["北风车队语音", "king", { property: "fleet", type: "king", background: "lol" }],
  ["剧本杀·雾港末班船", "story", { property: "game", type: "juben", background: "radio" }],
  ["老友局（有密码）", "chat", { password: "1234", background: "joy" }],
  ["几个熟人的小客厅", "night", { types: "private", property: "private", background: "water", seats: 7 }],
  ["云朵陪玩厅", "order", { types: "order", background: "order", mode: "lock", reception: 1, paier: 1 }],
  ["快乐老家，进门先笑", "chat", { types: "joy", background: "joy", description: "不许叹气，叹气的唱一首。" }],
  ["吹牛大会，今晚开讲", "friend", { types: "joy", background: "pk", description: "吹得圆就算真的。" }],
  ["老歌翻唱小剧场", "music", { types: "joy", background: "music", description: "会副歌就能上台。" }],
  ["雨声和慢歌", "music", { types: "radio", background: "water", description: "开着就好，不用说话。" }],
  ["睡前读一页书", "night", { types: "radio", background: "radio" }],
  ["慢热的人先聊三句", "love", { types: "cp-love", background: "water", description: "不催，不问收入。" }],
  ["下班后的两个人", "friend", { types: "cp", background: "friend", seats: 2 }],
  ["小铃铛点单厅", "order", { types: "order", background: "friend", mode: "lock", reception: 1, paier: 1 }],
  ["今晚谁陪我上分", "order", { types: "order", background: "king", mode: "lock", reception: 1, paier: 1 }],
];
