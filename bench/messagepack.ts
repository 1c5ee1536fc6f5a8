/*
 * Compares the project's own MessagePack decoder with a public library on two typical messages.
 * Both messages are encoded once, outside the timing, so the two decoders get the same bytes.
 * Every decoded value is then walked through to its last text, which makes lazy decoders pay for
 * their work as well.
 */
import { decode, encode } from "@msgpack/msgpack";
import { unpack } from "../src/link/unpack";
import type { Figure } from "./figure";

/**
 * Texts in Chinese, in plain ASCII and with an emoji take different numbers of bytes per
 * character, so the decoders cannot rely on a single case.
 */
const names = ["阿柚", "晚风轻轻吹", "Momo_07", "今天也要加油鸭", "K", "一只小鹿", "北巷南笙", "星河🌟"];
/**
 * The names repeat after eight people: index 20 has the uid 200000021 and the name at place 4,
 * "K".
 */
const person = (index: number) => ({ uid: 200000001 + index, name: names[index % 8], icon: `face/${200000001 + index}.webp` });

const refresh = {
  content: {
    name: "room.refersh",
    data: {
      config: {
        rid: 880012,
        version: 1766470000123,
        name: "深夜电台 | 点歌陪伴 温柔哄睡",
        type: "radio",
        background: "room/bg/12.webp",
      },
      list: Array.from({ length: 9 }, (_, position) => ({
        ...person(position),
        position,
        lock: 0,
        forbidden: position === 3,
        charm: 1200 * position,
        sex: 2,
        vip: 7,
        frame: "",
        box: null,
      })),
      admins: Array.from({ length: 12 }, (_, index) => 200000001 + index),
      wait: Array.from({ length: 5 }, (_, index) => person(index + 20)),
      purview: "normal",
      _options: { op: "joinMic", uid: 200000004 },
    },
  },
};
/**
 * Two of three messages have a Chinese text, and those at 0, 3, 6 and so on a short ASCII one.
 * `extra` is JSON within a string, so a decoder meets it as one text and not as a map.
 */
const messages = Array.from({ length: 50 }, (_, index) => ({
  content: {
    content: index % 3 ? "晚上好呀，今天过得怎么样？要不要一起听歌" : "hello",
    type: "text",
    extra: JSON.stringify({ level: index, bubble: 3 }),
    user: person(index),
  },
  sentTime: 1766470000123 + index * 977,
  messageUId: `B${index}-9K2F-7Q1A-11L0`,
}));

/** Reads every text, because some decoders only decode a text when it is read. */
function use(value: unknown): void {
  // An empty text is harmless here, as `charCodeAt(-1)` gives NaN.
  if (typeof value === "string") value.charCodeAt(value.length - 1);
  else if (typeof value === "object" && value !== null) for (const part of Object.values(value)) use(part);
}

/** How many frames `read` decodes in a second. The best round counts, as other programs can only slow one down. */
function speed(read: (frame: Uint8Array) => unknown, frame: Uint8Array) {
  let best = 0;
  for (let round = 0; round < 12; round++) {
    const start = performance.now();
    let times = 0;
    // The clock is checked only after every 20 decodings, which keeps its own cost out of the
    // result. A round may therefore last longer than 80 ms.
    while (performance.now() - start < 80) for (let run = 0; run < 20; run++, times++) use(read(frame));
    // Divides by the time that really passed and not by 80 ms: 400 decodings in 100 ms give 4000 a
    // second.
    best = Math.max(best, (times * 1000) / (performance.now() - start));
  }
  return Math.round(best);
}

const frames = { "a room's refresh": encode(refresh), "50 messages": encode(messages) };

/** How many messages of our websockets can be decoded in a second. */
export default async (): Promise<Figure[]> =>
  Object.entries(frames).map(([name, frame]) => ({
    name,
    value: speed(unpack, frame),
    unit: "/s",
    others: { "@msgpack/msgpack": speed(decode, frame) },
  }));
