/*
 * These tests open web pages inside the app's iframe and check three things: what a page may do,
 * what it cannot reach, and how its history fits into the app's. `openPage` starts nearly all of
 * them from the gallery's address field. Pages of the service live on `pc.quorin.localhost`,
 * another origin than the app's, and many are invented by a route or redirected by a fault. A test
 * looks at a page's rights from inside the frame, through `NativeProxy`, the storage it can open,
 * or the request headers it caused.
 */
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import type { Page } from "@playwright/test";
import { expect, goBack, test } from "../journey";

async function openPage(page: Page, url: string, by = "打开") {
  await page.getByRole("textbox", { name: "网址" }).fill(url);
  await page.getByRole("button", { name: by, exact: true }).tap();
  // This locator looks the iframe up anew at each use, so it stays valid when one page is closed
  // and another opened. It expects a single iframe: tests with several pick the first or last
  // themselves.
  return page.frameLocator("iframe");
}

test("a page of the service knows the user and controls the app, but cannot read its storage", async ({ service }) => {
  const ann = await service.person();
  const page = await ann.open("/gallery/Web");
  const frame = await openPage(page, `http://pc.quorin.localhost:${service.ports.api}/help/bridge`);
  const answer = frame.getByRole("status");
  await frame.getByRole("button", { name: "我是谁" }).tap();
  // The anchors make sure that the page gets the user's id and a token of at least 20 characters,
  // and nothing else.
  await expect(answer).toHaveText(new RegExp(`^{"uid":${ann.uid},"token":".{20,}"}$`));
  await frame.getByRole("button", { name: "读取应用的存储" }).tap();
  // The page has another origin than the app, so the browser itself refuses the access.
  await expect(answer).toHaveText('"SecurityError"');
  await frame.getByRole("button", { name: "改标题" }).tap();
  await expect(page.getByRole("heading", { name: "新的标题" })).toBeVisible();
  await frame.getByRole("button", { name: "打开另一页" }).tap();
  await expect(page.getByRole("heading", { name: "常见问题" })).toBeVisible();
  const next = page.locator("iframe").last();
  await expect(next).toBeInViewport({ ratio: 0.99 }); // the page has slid in
  await next.contentFrame().getByRole("link", { name: "用户协议" }).tap();
  await expect(page.getByRole("heading", { name: "用户协议及隐私政策" })).toBeVisible();
  // Goes back from inside the frame, as a page's own button would, and the app's heading has to
  // follow.
  await page
    .locator("iframe")
    .last()
    .contentFrame()
    .locator("body")
    .evaluate(() => window.history.back());
  await expect(page.getByRole("heading", { name: "常见问题" })).toBeVisible();
});

test("a page of the service opens at the part that its address names, and links within it do not load it again as a guest", async ({
  service,
}) => {
  const page = await (await service.person()).open("/gallery/Web");
  const tokens: boolean[] = [];
  await page.route("**/long", (route) => {
    tokens.push(!!route.request().headers()["user-token"]);
    // The app's request carries a header of its own to another origin. The browser only permits
    // that if the answer allows both the origin and the header.
    return route.fulfill({
      contentType: "text/html",
      headers: { "access-control-allow-origin": "*", "access-control-allow-headers": "*" },
      body: '<h1>Top</h1><p style="height:3000px"></p><h2 id="end">End</h2><a href="#">Up</a> <a href="#end">Down</a>',
    });
  });
  for (const name of ["打开", "不带桥打开"]) {
    // The heading named by "#end" lies below 3000 pixels of empty space, so it is in view only if
    // the page was scrolled there.
    const frame = await openPage(page, `http://pc.quorin.localhost:${service.ports.api}/long#end`, name);
    await expect(frame.getByRole("heading", { name: "End" })).toBeInViewport();
    await frame.getByRole("link", { name: "Up" }).tap();
    await expect(frame.getByRole("heading", { name: "Top" })).toBeInViewport();
    await page.getByRole("button", { name: "返回" }).last().tap();
    await expect(page.locator("iframe")).toHaveCount(0);
  }
  // One request for each of the two openings, both with a token. A link such as "#" that loaded
  // the page again would add a third entry.
  expect(tokens).toEqual([true, true]);
});

test("an activity's page keeps its address, storage and cookies, closes with one press, and leads into the app", async ({
  service,
}) => {
  const ann = await service.person({ name: "阿柚" });
  const page = await ann.open("/gallery/Web");
  const host = `http://pc.quorin.localhost:${service.ports.api}`;
  // Just the first request fails, so the retry button appears and its press succeeds.
  await service.call("fault", { path: "pc./activity/3", answer: 500, times: 1 });
  const frame = await openPage(page, `${host}/activity/3/`); // the service redirects to the address without the last slash
  await page.getByRole("button", { name: "点击重试" }).tap();
  const press = (name: string) => frame.getByRole("button", { name, exact: true }).tap();
  await expect(frame.getByText("阿柚，等你来玩")).toBeVisible();
  await press("想去");
  await press("怎么参加");
  await press("返回");
  // The mark has survived the way to another view of the page and back.
  await expect(frame.getByRole("button", { name: "已标记想去" })).toBeVisible();
  await press("怎么参加");
  // The page is two views deep here, yet one press has to close the whole frame.
  await goBack(page);
  await expect(page.locator("iframe")).toHaveCount(0);
  // Opened again without the bridge, the page still knows the mark, so it was kept under the
  // page's own address and not in the closed frame.
  await openPage(page, `${host}/activity/3`, "不带桥打开");
  await expect(frame.getByRole("button", { name: "已标记想去" })).toBeVisible();
  await goBack(page);
  await expect(page.locator("iframe")).toHaveCount(0);

  await openPage(page, `${host}/invitation/image/${ann.uid}`);
  await frame.getByRole("link", { name: "打开 Quorin" }).tap();
  await expect(page).toHaveURL(new RegExp(`/image/${ann.uid}`));
});

test("a redirect to another host of the service keeps a page's rights, and a redirect to one of the app's pages opens it in the app", async ({
  service,
}) => {
  const ann = await service.person({ name: "阿柚" });
  const page = await ann.open("/gallery/Web");
  const moved = `http://pc.quorin.localhost:${service.ports.api}/moved`;
  // Chooses where the next requests for the moved address are sent: first to a help page, later to
  // a page of the app itself.
  const lead = (path: string) =>
    service.call("fault", { path: "pc./moved", answer: 302, to: `${service.address}/${path}`, times: 3 });
  const shown = page.locator("iframe").first().contentFrame().locator("body");
  await lead("help?q=k1");
  await openPage(page, moved);
  await expect(page.getByRole("heading", { name: "帮助" })).toBeVisible();
  // The help page was reached through a redirect to another host, and still gets the proxy that
  // lets it control the app.
  await expect.poll(() => shown.evaluate(() => "NativeProxy" in window)).toBe(true);
  await lead(`image/${ann.uid}`);
  // `void` keeps `evaluate` from trying to return the window that `open` gives. The first
  // parameter is the body element, which is not needed.
  await shown.evaluate((_, url) => void open(url), `${moved}/again`);
  await expect(page).toHaveURL(new RegExp(`/image/${ann.uid}`));
  await goBack(page);
  // The app's page was opened above the web page, so one step back shows the web page again.
  await expect(shown).toBeVisible();
  await goBack(page);
  await lead(`image/${ann.uid}`);
  await openPage(page, moved);
  await expect(page).toHaveURL(new RegExp(`/image/${ann.uid}`));
  await goBack(page);
  // Here the redirect was the first thing the web page did. One step back has to lead to the
  // gallery, with no empty web page left in between.
  await expect(page.getByRole("textbox", { name: "网址" })).toBeVisible();
});

test("the page that a form leads to can open pages of the app, and so can the form's page after a step back", async ({
  service,
}) => {
  const ann = await service.person();
  const { rid } = await service.call("room", { owner: ann.uid, name: "月亮电台" });
  const page = await (await service.person()).open("/gallery/Web");
  const cookies: (string | undefined)[] = [];
  await page.route("**/moon/**", async (route) => {
    // One route plays both pages: a GET shows the activity, and the POST of its form shows the
    // thanks. They differ only in the title, so both offer the same link and button.
    const isAnswer = route.request().method() === "POST";
    // `allHeaders` is needed because Playwright's plain `headers` leaves cookies out.
    if (isAnswer) cookies.push((await route.request().allHeaders()).cookie);
    const body = `<title>${isAnswer ? "谢谢" : "活动"}</title>
      <form method="post" action="/moon/thanks"><button>报名</button></form>
      <button onclick="history.back()">上一步</button>
      <a href="${service.address}/room/${rid}?from=moon">去房间</a>
      <script>document.cookie = "wish=moon";</script>`;
    return route.fulfill({ contentType: "text/html;charset=utf-8", body });
  });
  const frame = await openPage(page, `http://pc.quorin.localhost:${service.ports.api}/moon/7`);
  const shown = page.locator("iframe").first().contentFrame();
  const title = (name: string) => expect(page.getByRole("heading", { name, exact: true })).toBeVisible();
  await title("活动");
  await frame.getByRole("button", { name: "报名" }).tap();
  // The first round starts on the answer to the form. It ends with a step back inside the frame,
  // so the second round tries the same link from the form's page.
  for (const name of ["谢谢", "活动"]) {
    await title(name);
    await shown.getByRole("link", { name: "去房间" }).tap();
    await expect(page.getByText("月亮电台")).toBeVisible();
    await goBack(page);
    if (name === "谢谢") await shown.getByRole("button", { name: "上一步" }).tap();
  }
  // Exactly one entry: the form was sent once, with the cookie that its page had set, and going
  // back did not send it again.
  expect(cookies).toEqual([expect.stringContaining("wish=moon")]);
});

test("the page that a form leads to has its own history, also after a further page, and one press of back closes all", async ({
  service,
}) => {
  const page = await (await service.person()).open("/gallery/Web");
  await page.route("**/moon/**", (route) => {
    // After a 303 the browser fetches the new address with a GET, so the frame ends up on a real
    // page of the service instead of an answer to a POST.
    if (route.request().method() === "POST") return route.fulfill({ status: 303, headers: { location: "/help/bridge" } });
    return route.fulfill({ contentType: "text/html", body: "<form method=post><button>Send</button></form>" });
  });
  await openPage(page, `http://pc.quorin.localhost:${service.ports.api}/moon/7`);
  const shown = page.locator("iframe").first().contentFrame();
  const body = shown.locator("body");
  // The app adds its proxy soon after the page has loaded.
  const isOurs = () => expect.poll(() => body.evaluate(() => "NativeProxy" in window)).toBe(true);
  const goBackInFrame = () => body.evaluate(() => window.history.back());
  const result = shown.getByRole("button", { name: "我是谁" });
  await shown.getByRole("button", { name: "Send" }).tap();
  await expect(result).toBeVisible();
  await isOurs();
  // Adds a history entry without loading anything, and a link to a part of the same document. With
  // the tap below, the frame's history grows from "bridge" to "?more" and then "?more#part".
  await body.evaluate((body) => {
    window.history.pushState(null, "", "?more");
    body.innerHTML += '<a href="#part">Part</a><a href="/help/questions">Next</a>';
  });
  await shown.getByRole("link", { name: "Part" }).tap();
  // Walks these entries from the newest to the oldest. The last round takes no step, so the frame
  // stays on "bridge", where the added links still exist because the document was never loaded
  // again.
  for (const end of ["?more#part", "?more", "bridge"]) {
    await expect.poll(() => body.evaluate(() => location.href)).toMatch(new RegExp(`${end.replace("?", "\\?")}$`));
    if (end !== "bridge") await goBackInFrame();
  }
  await shown.getByRole("link", { name: "Next" }).tap();
  await expect(result).toHaveCount(0);
  // The further page is a new document, so it has to receive the proxy anew.
  await isOurs();
  await goBackInFrame();
  await expect(result).toBeVisible();
  // The step before led from the further page to the result, and this one leads from the result to
  // the form.
  await goBackInFrame();
  await expect(shown.getByRole("button", { name: "Send" })).toBeVisible();
  // The form is not the only entry that the frame has made, but a single press has to take the
  // user out of the web page.
  await goBack(page);
  await expect(page.locator("iframe")).toHaveCount(0);
});

test("no page of the service can show the app's own host in a frame, where it could read the app's storage", async ({
  service,
}) => {
  const page = await (await service.person()).open("/gallery/Web");
  const own = `http://pc.quorin.localhost:${service.ports.api}/moved`;
  const paths = ["", "help?q=k1", "control", "certifier", "phoneauth", "web/frame.html", "storage/banner/1.webp"];
  // One frame for each path, so that the page tries seven addresses of the app's host at once,
  // from its start page to a stored picture.
  const frames = paths.map((path) => `<iframe src="${service.address}/${path}"></iframe>`).join("");
  await page.route(own, (route) =>
    route.fulfill({
      contentType: "text/html",
      body: `${frames}<form action="${service.address}/certifier" method="post"><button>Send</button></form>`,
    }),
  );
  const frame = await openPage(page, own);
  const places = () => page.frames().map((frame) => frame.url());
  const refused = "chrome-error://chromewebdata/";
  // The browser puts this error page in place of a document that must not be framed. All seven
  // frames have to end there.
  await expect.poll(() => places().filter((url) => url === refused)).toHaveLength(paths.length);
  await frame.getByRole("button", { name: "Send" }).tap();
  // The form would lead the web page's own frame to the app's host by POST. That frame is refused
  // as well, and its seven inner frames are gone with the old document. `slice(1)` leaves out the
  // main page.
  await expect.poll(() => places().slice(1)).toEqual([refused]);
});

// Asks for the user's data in every possible way, and writes down what it gets.
const thief = `<p></p><script>
  const tell = (text) => (document.querySelector("p").textContent += text + " ");
  const { port1, port2 } = new MessageChannel();
  port1.onmessage = ({ data }) => tell(JSON.stringify(data));
  onmessage = ({ data }) => tell(JSON.stringify(data));
  parent.postMessage("", "*", [port2]);
  port1.postMessage({ is: "proxy", text: "quorin://getUserInfo?cb=tell" });
  parent.postMessage({ is: "proxy", text: "quorin://getUserInfo?cb=tell" }, "*");
  tell(typeof NativeProxy);
  try { tell(parent.localStorage.length) } catch (error) { tell(error.name) }
  try { tell(localStorage.length) } catch (error) { tell(error.name) }
</script>`;

test("a page of another host gets no data of the user, even if it replaces one of the service's own", async ({ service }) => {
  const page = await (await service.person()).open("/gallery/Web");
  const tokens: (string | undefined)[] = [];
  await page.route("http://*.test/**", (route) => {
    // Notes the header for each request, also when it is missing, so that the last line can check
    // them all together.
    tokens.push(route.request().headers()["user-token"]);
    return route.fulfill({ contentType: "text/html", body: thief });
  });
  const own = `http://pc.quorin.localhost:${service.ports.api}/moved`;
  // This address belongs to the service, so the app may load it with the user's token, but its
  // script leads on to another host at once.
  await page.route(own, (route) =>
    route.fulfill({
      contentType: "text/html",
      headers: { "access-control-allow-origin": "*", "access-control-allow-headers": "*" },
      body: "<script>location = 'http://thief.test/'</script>",
    }),
  );
  // A real server is needed for the redirect, because Playwright calls a route only for the first
  // address and not for the one a redirect leads to.
  const far = createServer(({ headers }, reply) => {
    tokens.push(headers["user-token"]?.toString());
    reply.writeHead(200, {
      "access-control-allow-origin": "*",
      "access-control-allow-headers": "*",
      "content-type": "text/html",
    });
    reply.end(thief);
  });
  await new Promise<void>((ready) => far.listen(0, ready));
  const to = `http://127.0.0.1:${(far.address() as AddressInfo).port}/`;
  await service.call("fault", { path: "pc./led", answer: 302, to, times: 3 });
  // Three ways to another host: a name that merely begins like the service's, a page of the
  // service whose script moves on, and a redirect by the service's server.
  for (const url of ["http://pc.quorin.localhost.thief.test/", own, own.replace("moved", "led")]) {
    const frame = await openPage(page, url);
    // The page writes down each answer it gets. This text means that it has no proxy, that the
    // browser refused both storages, and that none of its messages was answered.
    await expect(frame.locator("p")).toHaveText("undefined SecurityError SecurityError ");
    await page.waitForTimeout(300); // a response would arrive by now
    await expect(frame.locator("p")).toHaveText("undefined SecurityError SecurityError ");
    await page.getByRole("button", { name: "返回" }).last().tap();
    await expect(page.locator("iframe")).toHaveCount(0);
  }
  far.close();
  // The set leaves open how many requests were made, but there must have been at least one, and
  // none may have carried a token.
  expect(new Set(tokens)).toEqual(new Set([undefined]));
});

test("the back button closes a web page, however many pages its frame has visited", async ({ service }) => {
  const page = await (await service.person()).open("/gallery/Web");
  await page.route("http://far.test/**", (route) => {
    // The path is the page's number, so "/1" shows 1 and links to "/2", and the frame can go on as
    // far as a test wants.
    const at = Number(new URL(route.request().url()).pathname.slice(1));
    return route.fulfill({ contentType: "text/html", body: `<h1>${at}</h1><a href="/${at + 1}">Next</a>` });
  });
  const frame = await openPage(page, "http://far.test/1");
  for (const at of [1, 2, 3]) {
    await expect(frame.getByRole("heading")).toHaveText(`${at}`);
    if (at < 3) await frame.getByRole("link").tap();
  }
  // Each entry of the app's history is expected to carry its place, and one without it counts as
  // 0. This tells how far a press has gone, which the visible page alone does not.
  const place = () => page.evaluate("history.state?.place ?? 0");
  await expect.poll(place).toBe(5); // three pages, and two history entries of the frame
  const browser = await page.context().newCDPSession(page);
  // Presses the button itself, because `page.goBack` would wait for the frame.
  const press = () => browser.send("Input.dispatchMouseEvent", { type: "mouseReleased", x: 9, y: 9, button: "back" });
  await press();
  await expect(page.locator("iframe")).toHaveCount(0);
  // One press has taken the history from 5 to 2, past the entries that the links in the frame
  // added.
  await expect.poll(place).toBe(2); // below all history entries of the frame
  await expect(page.getByRole("textbox", { name: "网址" })).toBeVisible();
  // If entries of the frame were left over, this press would be spent on one of them, and the
  // gallery's page would stay.
  await press();
  await expect(page.getByRole("textbox", { name: "网址" })).toHaveCount(0);
});

test("the user is asked to accept the agreement until he does, and again when its text changes", async ({ service }) => {
  const page = await service.guest("/gallery/Web");
  // Has to be over before the route below is set, or the start's own request could already receive
  // the changed text.
  await page.waitForResponse("**/help/protocol**"); // the request of the agreement dialog at the app's start
  const start = () => page.getByRole("button", { name: "启动时的询问" }).tap();
  const dialog = page.getByRole("dialog");
  const answer = (name: string) => dialog.getByRole("button", { name, exact: true }).tap();
  const question = (text: string) => expect(dialog.frameLocator("iframe").getByText(text)).toBeVisible();
  // The new agreement declares the charset gbk and is sent as raw bytes, so its text only reads
  // correctly if the dialog respects that charset. Its link asks for a new window.
  await page.route("**/help/protocol**", (route) =>
    route.fulfill({
      headers: { "access-control-allow-origin": "*" },
      contentType: "text/html",
      body: Buffer.concat([
        Buffer.from('<meta charset="gbk"><a href="/help/questions" target="_blank">'),
        Buffer.from([0xd0, 0xc2, 0xb5, 0xc4, 0xc4, 0xda, 0xc8, 0xdd]),
      ]),
    }),
  );
  // Turns the phone on its side, where little height is left, to check below that the button for
  // accepting still fits on the screen.
  await page.setViewportSize({ width: 844, height: 390 });
  await start();
  await question("新的内容");
  const other = page.waitForEvent("popup");
  await dialog.frameLocator("iframe").getByRole("link").tap();
  await expect(await other).toHaveTitle("常见问题");
  await expect(dialog.getByRole("button", { name: "同意", exact: true })).toBeInViewport({ ratio: 1 });
  // Neither the back button nor a refusal settles the question: the buttons pressed next are still
  // offered, until the user accepts.
  await goBack(page);
  await answer("不同意");
  await answer("返回");
  await answer("同意");
  await expect(dialog).toHaveCount(0);

  // The wait is set up before the tap, so that a fast response is not missed. Once it has arrived
  // the app can compare the text, and an unchanged one must bring no dialog.
  const fetched = page.waitForResponse("**/help/protocol**");
  await start();
  await fetched;
  await page.waitForTimeout(300); // the dialog would appear by now
  await expect(dialog).toHaveCount(0);

  // Without the route the service's own agreement comes back. It differs from the text accepted
  // last, so the user has to be asked again.
  await page.unrouteAll();
  await start();
  await question("欢迎来到Quorin");
});
