import { gameFrame, openLobby, tap } from "../duel/playing";
import { expect, test } from "../journey";

test("the app follows a service that moves to another domain, and remembers it", async ({ service }) => {
  const lastHost = async () => (await service.call("reports", {})).findLast(({ tp }) => tp === "view")?.host;
  await service.call("moveTo", { domain: "b.quorin.localhost", port: 8080 });
  const page = await service.guest();
  await expect.poll(lastHost).toBe("log.b.quorin.localhost");
  await expect(page.locator("[data-kind=page]")).toHaveCount(2); // the app has started again at the new address

  // Moves the service back. Only an app that has started at the new address notices this as a move.
  await service.call("moveTo", { domain: "quorin.localhost", port: 8080 });
  await page.reload();
  await expect.poll(lastHost).toBe("log.quorin.localhost");
});

test("small games start for a user whose page still comes from the old host", async ({ service }) => {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "北岛", simulated: true })];
  await service.call("moveTo", { domain: "b.quorin.localhost", port: 8080 });
  const page = await ann.open("/", { serviceWorkers: "allow" });
  await expect(page.locator("[data-kind=page]")).toHaveCount(2);
  await openLobby(service, page, [ben.uid, ann.uid]);
  await expect.poll(() => service.call("duelist", { uid: ben.uid })).toBe(true);
  await tap(page, "开始");
  await expect(gameFrame(page).getByRole("status")).toHaveText("对方思考中...");
  expect(page.frames().at(-1)?.url()).toContain("//game.b.quorin.localhost");
  await service.call("moveTo", { domain: "quorin.localhost", port: 8080 });
});
