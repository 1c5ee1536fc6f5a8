import { createHash } from "node:crypto";
import type { Context } from "hono";
import { getCookie } from "hono/cookie";
import { trimTrailingSlash } from "hono/trailing-slash";
import deployment from "../../../wire/deployment.json";
import activity from "../../pages/activity.html?raw";
import agreement from "../../pages/protocol.html?raw";
import { webPage } from "../../pages/webPage";
import { httpApp, originOf } from "../../server/httpApp";
import { registerHostFiles } from "../../server/registerHostFiles";
import { accounts } from "../../world/accounts";
import { banners } from "../discovery/banners";

const files = import.meta.glob<string>("../../pages/*.html", { query: "?raw", import: "default", eager: true });
const titles: Record<string, string> = {
  website: deployment.appName,
  protocol5: "创建房间服务协议",
  questions: "常见问题",
  pieces: "合成规则",
  bridge: "网页与应用",
};

/** A link that opens a user's profile in the app. */
function profileLink(uid: number): string {
  const query = `from=web&uid=${uid}`;
  const sign = createHash("md5")
    .update(deployment.linkSalt + query)
    .digest("hex")
    .slice(0, 8);
  return `quorin://app/image?${query}&sign=${sign}`;
}

registerHostFiles("pc", "web", ["frame.html"]);

// Serves the website only on its own host: on the client's host it could read the app's storage.
httpApp.get("/pc./qz", (c) => show(c, "website"));
// The user agreement. Shares no template with other pages, as clients ask for consent again when its text changes.
httpApp.get("/pc./help/protocol", (c) => c.html(agreement.replaceAll("{{appName}}", () => deployment.appName)));
httpApp.get("/pc./help/:page", (c) => show(c, c.req.param("page")));

httpApp.use("/pc./activity/*", trimTrailingSlash());

/** Sets a cookie, because only the first request of an activity page has the login token. */
httpApp.get("/pc./activity/:id/:part{how}?", (c) => {
  const banner = banners.find(({ id }) => `${id}` === c.req.param("id"));
  if (!banner) return c.notFound();
  const token = c.req.header("user-token");
  if (token !== undefined) c.header("set-cookie", `user=${token}; Path=/activity; HttpOnly; SameSite=Lax`);
  const picture = `${originOf(c).replace("//pc.", "//api.")}/storage/banner/${banner.id}.webp!cover750`;
  const body = activity.replace("{{picture}}", picture).replace("{{text}}", banner.text).replace("{{how}}", banner.how);
  return c.html(webPage(banner.title, body));
});
httpApp.get("/pc./activity/guest", (c) => c.text(accounts.byToken(getCookie(c, "user"))?.name ?? ""));

function show(c: Context, page: string) {
  const body = files[`../../pages/${page}.html`];
  const title = titles[page];
  return body && title ? c.html(webPage(title, body.replace("PROFILE", profileLink(100000001)))) : c.notFound();
}
