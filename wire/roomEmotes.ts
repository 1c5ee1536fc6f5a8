export interface RoomEmote {
  key: string;
  name: string;
  /** How long the emote plays, in milliseconds. */
  duration: number;
  /** Whether only users on a seat can send the emote. */
  micOnly: boolean;
}

const catalogue = `smill 哈哈大笑 1600|wulian 捂脸 2000|heart 心碎 4000|mimi 色迷迷 1780|shy 害羞 1790|kiss 飞吻 1580|grievance 委屈 1470
  sweat 巨汗 2330|awkward 尴尬 1970|doubt 疑惑 4120|flower 送花 1540|angry 生气 1560|cry 大哭 1470|dance 跳舞 1440|bye 再见 1680
  kiss_left 左亲亲 1470|kiss_right 右亲亲 1470|surprise 惊讶 1820|retch 呕吐 4000|faint 晕倒 3960|pick 要抱抱 1470|catch 求勾搭 2170
  gift 求礼物 2120|light 亮灯 3960 mic|rand 抽签 2880 mic|coin 硬币 3780 mic|stone 猜拳 2350 mic`;

export const roomEmotes: readonly RoomEmote[] = catalogue.split(/\||\n\s*/).map((line) => {
  const [key, name = "", duration, mic] = line.split(" ");
  return { key: `${key}_new`, name, duration: Number(duration), micOnly: mic !== undefined };
});
