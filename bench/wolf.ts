/*
 * Measures in a real browser how many milliseconds pass between a push that names a phase of the
 * werewolf game and the moment a new button in a dialog can be tapped. In each round `table` seats
 * nine players and opens the first one's page with `watchDialogs` installed, `play` drives the
 * game forward by shifting the service's clock, and the page's `answers` come back as that round's
 * result. The default export then reports one median for each phase in `dialogs`. The watcher has
 * to be registered before the page loads, because it replaces the page's `WebSocket`.
 */
import type { Service } from "../e2e/service";
import type { WolfPhase, WolfRole } from "../wire/wolf";
import { median } from "./figure";
import { inBrowser } from "./tools/inBrowser";

/**
 * Exists only as a global in the page, so only code that runs there through `page.evaluate` can
 * read it.
 */
declare const answers: Record<string, number>;

const rounds = 5;
const cast: WolfRole[] = ["wolf", "wolf", "wolf", "seer", "witch", "hunter", "popular", "popular", "popular"];

/** Runs in the page before its scripts: `answers` holds how long after its push the dialog of each phase could be tapped. */
function watchDialogs() {
  // Declared again inside the function, because Playwright sends only the function's source to the
  // page and the module's own scope is out of reach there.
  const answers: Record<string, number> = {};
  const meet = async (phase: string) => {
    const begin = performance.now();
    // Buttons that are already there when the push arrives belong to an earlier dialog. Without
    // this list they would end the measurement at once.
    const old = [...document.querySelectorAll("[role=dialog] button")];
    const isReached = () =>
      [...document.querySelectorAll("[role=dialog] button")].some((button) => {
        if (old.includes(button)) return false;
        const { x, y, width, height } = button.getBoundingClientRect();
        // Asks which element lies on top at the button's centre: for x 100, y 600, width 80 and
        // height 40 that is the point (140, 620). A button under an overlay or outside the
        // viewport fails, while a hit on an icon inside the button counts.
        return button.contains(document.elementFromPoint(x + width / 2, y + height / 2));
      });
    while (!isReached()) await new Promise(requestAnimationFrame);
    answers[phase] = performance.now() - begin;
  };
  const handleMessage = ({ data }: MessageEvent) => {
    const text = data instanceof ArrayBuffer ? new TextDecoder().decode(data) : `${data}`;
    const [, phase] = /game\.wolf\.([a-zA-Z]+)/.exec(text) ?? [];
    if (phase) void meet(phase);
  };
  const Socket = WebSocket;
  globalThis.WebSocket = class extends Socket {
    constructor(...args: ConstructorParameters<typeof Socket>) {
      super(...args);
      // Registered in the constructor, before the app can add its own listener, so the measured
      // time includes the app's handling of the message.
      this.addEventListener("message", handleMessage);
    }
  };
  Object.assign(globalThis, { answers });
}

/** Nine players. The first is a wolf, whose phone has a processor slowed down four times. */
async function table(service: Service) {
  const people = await Promise.all(Array.from({ length: 9 }, (_, seat) => service.person({ name: `玩家${seat + 1}` })));
  const [host] = people as [(typeof people)[0]];
  const { rid } = await service.call("room", { owner: host.uid, type: "wolf", background: "wolf" });
  const page = await service.guest("/sw.js");
  await page.addInitScript(watchDialogs);
  await page.goto(`${service.address}/room/${rid}?as=${await service.call("ticket", { uid: host.uid })}`);
  await page.getByRole("button", { name: "9号麦" }).waitFor();
  for (const { uid } of people.slice(1)) await service.call("member", { rid, uid, act: "enter" });
  for (const { uid } of people) await service.call("member", { rid, uid, act: "sit" });
  await page.getByRole("button", { name: "开始", exact: true }).waitFor();
  const slow = await page.context().newCDPSession(page);
  await slow.send("Emulation.setCPUThrottlingRate", { rate: 4 });
  return { rid, page, host };
}

/** Goes through all phases that have a dialog, without waiting for their end. */
async function play(service: Service, { rid, page, host }: Awaited<ReturnType<typeof table>>) {
  const now = () => service.call("wolf", { rid });
  const until = async (phase: WolfPhase) => {
    for (let game = await now(); game.phase !== phase; game = await now()) {
      const end = game.until;
      await service.call("clock", { shift: 110_000 });
      // Waits until the deadline has changed before the loop may shift the clock again. A second
      // shift for the same deadline could run past a phase and its dialog.
      while ((await now()).until === end) await page.waitForTimeout(50);
    }
    await page.waitForTimeout(1000);
  };
  await page.waitForTimeout(2000); // until the room has preloaded its files
  await service.call("wolf", { rid, uid: host.uid, act: "start", mode: 2 });
  await page.waitForTimeout(1000);
  await until("publishRole");
  await service.call("wolf", { rid, roles: cast });
  await until("nightAction");
  await until("daytime");
  while ((await now()).phase === "daytime") await page.waitForTimeout(100);
  await until("daytimeVote");
  return page.evaluate(() => answers);
}

const dialogs: Partial<Record<WolfPhase, string>> = {
  getRole: "who wants which role",
  publishRole: "the card that turns over",
  nightAction: "whom the wolves hunt",
  daytimePublishDead: "who has died",
  daytimeVote: "whom the village suspects",
};

const args = ["--use-fake-device-for-media-stream", "--use-fake-ui-for-media-stream"]; // a seat needs a microphone

/** How soon after its push a dialog of the werewolf game can be used. */
export default inBrowser(async (service) => {
  const games: Record<string, number>[] = [];
  for (let round = 0; round < rounds; round++) {
    const seats = await table(service);
    games.push(await play(service, seats));
    await seats.page.context().close();
  }
  // A phase without an answer counts as infinitely slow, so a dialog that failed to appear worsens
  // the median instead of dropping out of it.
  const waits = (phase: string) => games.map((game) => game[phase] ?? Number.POSITIVE_INFINITY);
  const limits = { unit: "ms", limit: 200, waits: 50 }; // `waits`: one or two frames until the dialog is drawn
  return Object.entries(dialogs).map(([phase, name]) => ({ name, value: median(waits(phase)), ...limits }));
}, args);
