import type { Page } from "@playwright/test";
import type { Gallery } from "../src/gallery/register";
import { median } from "./figure";
import { inBrowser } from "./tools/inBrowser";
import { watchVoices } from "./tools/watchVoices";

declare const gallery: Gallery;
declare const voices: RTCPeerConnection[];

/**
 * Enters the next room by a tap, and leaves it once voice is connected.
 * Returns the time until its seats appeared, in milliseconds.
 */
const visit = (page: Page, round: number) =>
  page.evaluate(async (round) => {
    const seats = () => document.querySelectorAll("main:last-of-type [data-speaks]").length;
    const frame = () => new Promise(requestAnimationFrame);
    const cards = document.querySelectorAll<HTMLElement>("[role=listitem] button, li button");
    const start = performance.now();
    cards[round % cards.length]?.click();
    while (!seats()) await frame();
    const ms = performance.now() - start;
    while (voices.at(-1)?.connectionState !== "connected") await frame();
    voices.length = 0;
    gallery.getManager("room").topLiveToolDestroy(); // closing only the page would keep the room open in its small window
    while (seats()) await frame();
    return ms;
  }, round);

const args = ["--allow-loopback-in-peer-connection"];

/** Visits one room after another, as users do who look for company. */
export default inBrowser(async (service) => {
  for (let room = 0; room < 6; room++) {
    const { uid } = await service.person();
    const { rid } = await service.call("room", { owner: uid, name: `小屋${room}`, type: "king" });
    await service.call("member", { rid, uid, act: "enter" });
  }
  const page = await service.guest();
  const ticket = await service.call("ticket", { uid: (await service.person()).uid });
  await page.addInitScript(watchVoices);
  await page.goto(`${service.address}/?gallery&as=${ticket}`);
  await page.getByText("小屋5").waitFor();
  const memory = await page.context().newCDPSession(page);
  const used = async () => {
    await memory.send("HeapProfiler.collectGarbage");
    return (await memory.send("Runtime.getHeapUsage")).usedSize / 1e6;
  };
  const visits = async (count: number) => {
    const times = [];
    for (let round = 0; round < count; round++) times.push(await visit(page, round));
    return median(times);
  };
  await visits(10); // the first visits load all code and pictures, so they are not measured
  const before = await used();
  const ms = await visits(100);
  const grown = (await used()) - before;
  return [
    { name: "from the tap to the seats", value: ms, unit: "ms", limit: 150 },
    { name: "memory that a hundred visits leave behind", value: grown, unit: "MB", limit: 1 },
  ];
}, args);
