import { expect, test } from "../journey";

test("the app follows a service that moves, and remembers where to", async ({ service }) => {
  const lastHost = async () => (await service.call("reports", {})).findLast(({ tp }) => tp === "view")?.host;
  await service.call("moveTo", { domain: "b.quorin.localhost", port: 8080 });
  const page = await service.guest();
  await expect.poll(lastHost).toBe("log.b.quorin.localhost");
  await expect(page.locator("[data-kind=page]")).toHaveCount(2); // it has begun anew there, and knows the address by now

  // only a client that starts at the new address takes the old one for a move
  await service.call("moveTo", { domain: "quorin.localhost", port: 8080 });
  await page.reload();
  await expect.poll(lastHost).toBe("log.quorin.localhost");
});
