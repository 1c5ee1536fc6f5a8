import type { Context } from "hono";
import page from "../../pages/outsideApp.html?raw";
import { requireThisMachine } from "../../server/control";
import { httpApp } from "../../server/httpApp";
import { grantLogin, type OutsideApp } from "./outsideLogins";

const names: Record<OutsideApp, string> = { wechat: "微信", qq: "QQ" };
const isKnown = (app: string): app is OutsideApp => Object.hasOwn(names, app);
const asked = (c: Context) => ({ app: c.req.param("app") ?? "", device: c.req.query("device") ?? "" });

httpApp.use("/outside/*", requireThisMachine);

/** Simulates the page on which WeChat or QQ asks for consent to the login. */
httpApp.get("/outside/:app", (c) => {
  const { app } = asked(c);
  return isKnown(app) ? c.html(page.replaceAll("{{app}}", app).replaceAll("{{name}}", names[app])) : c.notFound();
});

httpApp.post("/outside/:app", (c) => {
  const { app, device } = asked(c);
  return isKnown(app) ? c.text(grantLogin(app, device)) : c.notFound();
});
