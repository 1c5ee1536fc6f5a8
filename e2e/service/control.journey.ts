/*
 * Exercises the developer's controls: entering the app as chosen users and ordering failures for a
 * path. The first two tests work through browser pages, the last one through plain requests that
 * turn each outcome into a short string.
 */
import { expect, test } from "../journey";
import { fetchFrom } from "../service";

test("a developer opens the app as two users at once on the control page, which shows their names as plain text", async ({
  service,
}) => {
  const ann = await service.person({ name: "<img src=x>安安", sign: "control journey" });
  const ben = await service.person({ name: "本本", sign: "control journey" });
  const page = await service.guest("/control");
  await page.getByRole("searchbox").fill("control journey");
  await expect(page.getByRole("link")).toHaveText([/<img src=x>安安/, /本本/]);

  for (const { uid, name } of [ann.account, ben.account]) {
    // The wait has to begin before the click, or the new tab could open unnoticed.
    const opened = page.context().waitForEvent("page");
    await page.getByRole("link", { name }).click();
    const app = await opened;
    await expect(app.getByRole("tablist")).toBeVisible();
    expect(new URL(app.url()).searchParams.get("device")).toBe(`${uid}`);
    await expect.poll(() => app.locator("#start").textContent()).toContain(`"uid":${uid}`);
  }
});

test("a link on another page logs nobody in", async ({ service }) => {
  const ann = await service.person();
  const page = await service.guest("/phoneauth");
  const address = `http://127.0.0.1:${service.ports.api}/control/as/${ann.uid}`;
  // Navigating from inside the page makes this a link followed from another origin, which a direct
  // page.goto would not be.
  await page.evaluate((address) => location.assign(address), address);
  await expect(page.getByText("Only on this machine")).toBeVisible();
});

test("a developer makes requests fail as often as he wants, and they work again after that", async ({ service }) => {
  const ask = async () => {
    const answer = await fetchFrom(service.ports, "storage/blank.png");
    // A connection that breaks within the body rejects text(), which becomes "cut".
    return answer.text().then(
      (text) => `${answer.status} ${text.slice(0, 10)}`,
      () => "cut",
    );
  };
  await service.call("fault", { path: "storage/blank", answer: 503, times: 2 });
  await service.call("fault", { path: "storage/blank", answer: "cut" });
  // The awaits run one after another, so the faults are used up in order: two 503 answers with
  // empty bodies, one cut, then the real answer.
  expect([await ask(), await ask(), await ask(), await ask()]).toEqual(["503 ", "503 ", "cut", '200 {"success"']);
});
