import { measureResponsiveness } from "./figure";
import { inBrowser } from "./tools/inBrowser";

const seconds = 4;
const rounds = 3;
const crowd = 1000;

/**
 * A very busy room, with the processor slowed down four times: the frames that its page draws, and its longest task. It has a
 * thousand visitors, and ten a second leave and come back. All have a noble title, because a crowded room announces only those.
 */
export default inBrowser(async (service) => {
  const host = await service.person({ name: "阿柚" });
  const { rid } = await service.call("room", { owner: host.uid });
  const talker = await service.person({ name: "北岛听风", vip: 7 });
  for (const { uid } of [host, talker]) await service.call("member", { rid, uid, act: "enter" });
  const guests: number[] = [];
  for (let guest = 0; guest < crowd; guest++) {
    const title = guest % 10 ? (guest % 3) + 1 : 5; // every tenth visitor is announced across the whole screen
    const { uid } = await service.person({ name: `客人${guest}`, title, vip: guest % 60 });
    await service.call("member", { rid, uid, act: "enter" });
    guests.push(uid);
  }
  const page = await (await service.person()).open(`/room/${rid}`);
  await page.getByText("安全提示").waitFor();
  const slow = await page.context().newCDPSession(page);
  await slow.send("Emulation.setCPUThrottlingRate", { rate: 4 });

  let line = 0;
  const talk = setInterval(() => {
    const text = `${++line} ${"今晚的月亮真好看".repeat((line % 4) + 1)}`;
    void service.call("member", { rid, uid: talker.uid, act: "write", text });
  }, 20);
  const visits = setInterval(async () => {
    const uid = guests.shift() ?? 0;
    guests.push(uid);
    for (const act of ["leave", "enter"] as const) await service.call("member", { rid, uid, act });
  }, 100);
  let flooding = true;
  const move = async () => {
    for (let sits = true; flooding; sits = !sits) {
      await service.call("member", { rid, uid: talker.uid, act: sits ? "sit" : "stand", position: 2 });
      await new Promise((done) => setTimeout(done, 200));
    }
  };
  const moves = move();
  await page.waitForTimeout(1000); // until the first messages have arrived
  // other programs can only make a round slower, so the best one counts
  const busy = [];
  for (let round = 0; round < rounds; round++) busy.push(await measureResponsiveness(page, seconds));
  const frames = Math.max(...busy.map(({ frames }) => frames));
  const longest = Math.min(...busy.map(({ longest }) => longest));
  const greeted = await page.getByText(/客人\d/).count();
  clearInterval(talk);
  clearInterval(visits);
  flooding = false;
  await moves;
  if (!greeted) throw new Error("Nobody was greeted: this measures no arrivals");
  return [
    { name: "frames a second, 50 lines, 10 arrivals and 5 refreshes a second", value: frames / seconds, unit: "/s", min: 55 },
    { name: "the longest task meanwhile", value: longest, unit: "ms", limit: 50 },
  ];
});
