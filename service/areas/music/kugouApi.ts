import { createHash } from "node:crypto";
import { truncateText } from "../../../wire/truncateText";
import { faults } from "../../server/faults";
import { httpApp, originOf } from "../../server/httpApp";
import { songFile } from "./songFile";

interface Song {
  singer: string;
  name: string;
  /** What the song's data lack, since the real service has incomplete songs, too. */
  lacks?: "id" | "url" | "end";
  /** Plays only this tone, in hertz. */
  pitch?: number;
}

/** The songs of the simulated music service. The tunes are composed on request. */
const songs: Song[] = [
  { singer: "灯下小乐队", name: "晚风经过窗台" },
  { singer: "灯下小乐队", name: "星星收音机" },
  { singer: "青柠汽水", name: "夏夜便利店" },
  { singer: "青柠汽水", name: "一颗薄荷糖" },
  { singer: "山雀合唱", name: "月亮不睡觉" },
  { singer: "木马信箱", name: "慢慢走回家" },
  { singer: "纸船电台", name: "雨停之后" },
  { singer: "调音叉", name: "标准音 A5", pitch: 880 },
  { singer: "街角口琴", name: "没有编号的歌", lacks: "id" },
  { singer: "纸船电台", name: "已经下架的歌", lacks: "url" },
  { singer: "木马信箱", name: "唱到一半的歌", lacks: "end" },
];

const hashOf = ({ singer, name }: Song) => createHash("md5").update(`${singer} - ${name}`).digest("hex");
const known = new Map(songs.map((song) => [hashOf(song), song]));

/** Finds songs by singer and name. Invents a song for any other name, so that users always find something. */
function search(keyword: string): Song[] {
  const words = keyword.toLowerCase().split(/\s+/).filter(Boolean);
  const hits = songs.filter(({ singer, name }) => words.every((word) => `${singer} ${name}`.toLowerCase().includes(word)));
  return hits.length || !/\p{L}/u.test(keyword) ? hits : [{ singer: "点唱机", name: truncateText(keyword.trim(), 30) }];
}

httpApp.get("/kugou/api/v3/search/song", (c) => {
  const info = search(c.req.query("keyword") ?? "").map((song) => {
    const hash = hashOf(song);
    const album_audio_id = song.lacks === "id" ? "" : Number.parseInt(hash.slice(0, 7), 16);
    return { album_audio_id, hash, singername: song.singer, songname: song.name };
  });
  return c.text(`(${JSON.stringify({ status: 1, data: { total: info.length, info } })})`);
});

httpApp.get("/kugou/app/i/getSongInfo.php", (c) => {
  const hash = c.req.query("hash") ?? "";
  const { lacks } = known.get(hash) ?? {};
  if (!/^[0-9a-f]{32}$/.test(hash) || lacks === "url") return c.json({ status: 0, error: "需要付费", url: "" });
  const path = `kugou/songs/${hash}`;
  if (lacks === "end") faults.push({ path, answer: "cut", times: 1 });
  return c.json({ status: 1, url: `${originOf(c)}/${path}` });
});

httpApp.get("/kugou/songs/:hash{[0-9a-f]{32}}", async (c) => {
  const hash = c.req.param("hash");
  const file = await songFile(hash, known.get(hash)?.pitch);
  return c.body(file, 200, { "content-type": "audio/wav", "content-length": `${file.length}` });
});
