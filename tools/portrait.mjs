// Takes the README's screenshot again, from the running app: `node tools/portrait.mjs`
import { mkdirSync } from "node:fs";
import { chromium } from "@playwright/test";
import sharp from "sharp";
import { createServer } from "vite";
import { chromium as installed } from "./chromium.mjs";
import { setUp } from "./setup.mjs";

const [width, height, gap] = [390, 844, 60];

await setUp();
/**
 * Vite is needed here to compile and load the TypeScript module below. In middleware mode it
 * starts no web server of its own.
 */
const vite = await createServer({ server: { middlewareMode: true, ws: false }, appType: "custom", logLevel: "error" });
const { Service, startService } = await vite.ssrLoadModule("/e2e/service.ts");
const [program, ports] = await startService();
const browser = await chromium.launch({ executablePath: installed() });
const service = new Service(ports, browser);

const names = ["阿柚", "北岛听风", "熊猫不吃竹", "月亮打烊了", "晚风", "小鹿"];
/**
 * `Promise.all` keeps the order of `names`, on which the indexes below rely: the first person owns
 * the room, the last one looks at it.
 */
const people = await Promise.all(names.map((name, index) => service.person({ name, sex: (index % 2) + 1 })));
const { rid } = await service.call("room", { owner: people[0].uid, name: "深夜电台 点歌陪伴" });
// Five people take the positions 0 to 4. The sixth stays off the seats, as the pages are opened
// for that person.
for (const [position, { uid }] of people.slice(0, 5).entries()) {
  await service.call("member", { uid, rid, act: "enter" });
  await service.call("member", { uid, rid, act: "sit", position });
}

const lines = [
  "还有人醒着吗",
  "在呢，刚煮了碗面",
  "加蛋了吗",
  "加了两个，一个给你留着",
  "半夜听这个我太难了",
  "那你也煮一碗，我们云吃夜宵",
];
// Sent one after the other, because parallel requests could mix up the conversation. The fifth
// line comes from the first person again.
for (const [index, text] of lines.entries())
  await service.call("member", { uid: people[index % 4].uid, rid, act: "write", text });
await service.call("live", { ms: 60_000 });

const phones = [];
for (const path of ["/", `/room/${rid}`]) {
  const page = await people[5].open(path);
  // Waits until the network is quiet, or pictures could be missing from the screenshot.
  await page.waitForLoadState("networkidle");
  phones.push(await page.screenshot());
}
await browser.close();
program.kill();
await vite.close();

/**
 * Draws a rounded box round a screen. An `extra` of 9 moves the corner out by 9, adds 18 to both
 * lengths and makes the radius 49 instead of 40, so the rim is equally wide everywhere.
 */
const box = (x, extra, fill) =>
  `<rect x="${x - extra}" y="${gap - extra}" width="${width + 2 * extra}" height="${height + 2 * extra}" rx="${40 + extra}" fill="${fill}"/>`;
const xs = phones.map((_, index) => gap + index * (width + gap));
/**
 * Two phones give 60 + 2 × 450 = 960 by 844 + 120 = 964.
 */
const size = { width: gap + phones.length * (width + gap), height: height + 2 * gap };
const art = phones.map((phone, index) => {
  const image = `<image x="${xs[index]}" y="${gap}" width="${width}" height="${height}" clip-path="url(#p${index})" href="data:image/png;base64,${phone.toString("base64")}"/>`;
  return `<clipPath id="p${index}">${box(xs[index], 0, "#000")}</clipPath>${box(xs[index], 9, "#1a1426")}${image}`;
});
const ground = `<linearGradient id="g" x1="1" y2="1" x2="0"><stop stop-color="#f6effd"/><stop offset="1" stop-color="#dccbf2"/></linearGradient><rect width="100%" height="100%" rx="24" fill="url(#g)"/>`;
const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${size.width}" height="${size.height}">${ground}${art.join("")}</svg>`;
mkdirSync("docs", { recursive: true });
// The embedded screenshots make the SVG very long, so the parser's size limit is lifted.
await sharp(Buffer.from(svg), { unlimited: true }).webp({ quality: 86 }).toFile("docs/quorin.webp");
