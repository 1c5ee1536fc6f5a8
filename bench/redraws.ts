/*
 * Counts how many function components React renders in a room page that is already open when
 * somebody else sits down there. A hook put into the page before React loads walks the tree after
 * each commit and adds to the global `redraws`. The count is set to zero just before the guest
 * sits down and read once his name shows on the seat, so the steps must keep this order.
 */
import { chromium } from "@playwright/test";
import { Service, startService } from "../e2e/service";
import { chromium as installed } from "../tools/chromium.mjs";
import type { Figure } from "./figure";

/** The fields of a React component that its developer tools read. */
interface Fiber {
  type: unknown;
  flags: number;
  child: Fiber | null;
  sibling: Fiber | null;
  alternate: Fiber | null;
}

declare const redraws: { count: number };

/** Counts the components that React renders, through the hook for its developer tools. */
function countRedraws() {
  const performedWork = 1;
  const visit = (fiber: Fiber, before: Fiber | null) => {
    // A fiber without a predecessor has just been mounted and counts whatever its flags say.
    // Otherwise React's flag for performed work must be set. DOM elements have a string as type
    // and are left out.
    if (typeof fiber.type === "function" && (!before || fiber.flags & performedWork)) redraws.count++;
    // React keeps the same child when it skips a subtree. The fibers below may still carry flags
    // from an earlier render, so walking on would count them again.
    if (before && fiber.child === before.child) return;
    for (let child = fiber.child; child; child = child.sibling) visit(child, child.alternate);
  };
  const onCommitFiberRoot = (_: number, { current }: { current: Fiber }) => visit(current, current.alternate);
  const tools = { supportsFiber: true, renderers: new Map(), inject: () => 1, onCommitFiberRoot, onCommitFiberUnmount() {} };
  Object.assign(globalThis, { redraws: { count: 0 }, __REACT_DEVTOOLS_GLOBAL_HOOK__: tools });
}

export default async (): Promise<Figure[]> => {
  const [program, ports] = await startService(".", "--dev");
  const browser = await chromium.launch({ executablePath: installed() ?? "" });
  const service = new Service(ports, browser);
  const [host, guest, first] = await Promise.all(["阿柚", "阿哲", "北岛"].map((name) => service.person({ name })));
  if (!host || !guest || !first) throw new Error("The service made too few people");
  const { rid } = await service.call("room", { owner: host.uid });
  for (const { uid } of [guest, first]) await service.call("member", { rid, uid, act: "enter" });
  await service.call("member", { rid, uid: first.uid, act: "sit", position: 2 });
  const page = await host.open(`/room/${rid}`);
  const seat = page.getByRole("button", { name: "1号麦" });
  await seat.waitFor();
  // React looks for the hook while it loads, so the script takes effect only with the reload that
  // follows.
  await page.addInitScript(countRedraws);
  await page.reload();
  await seat.waitFor();
  await page.waitForTimeout(6000); // until the user's own welcome is over
  await page.evaluate(() => (redraws.count = 0));
  await service.call("member", { rid, uid: guest.uid, act: "sit" });
  await seat.filter({ hasText: "阿哲" }).waitFor();
  const drawn = await page.evaluate(() => redraws.count);
  await browser.close();
  program.kill("SIGKILL");
  return [{ name: "components rendered again when somebody sits down", value: drawn, unit: "", limit: 10 }];
};
