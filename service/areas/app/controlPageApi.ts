import deployment from "../../../wire/deployment.json";
import css from "../../server/controlPage/page.css?raw";
import html from "../../server/controlPage/page.html?raw";
import js from "../../server/controlPage/page.js?raw";
import "../../server/control"; // registers the guard before these pages
import { httpApp } from "../../server/httpApp";
import { loginTicketFor } from "../../server/pages";

httpApp.get("/control", (c) => c.html(html));
httpApp.get("/control/page.css", (c) => c.body(css, 200, { "content-type": "text/css" }));
httpApp.get("/control/page.js", (c) => c.body(js, 200, { "content-type": "text/javascript" }));

/** Opens the app as this account, always with the same device id. */
httpApp.get("/control/as/:uid{\\d+}", (c) => {
  const uid = Number(c.req.param("uid"));
  const { port } = new URL(c.req.url);
  return c.redirect(`http://api.${deployment.mainDomain}:${port}/?device=${uid}&as=${loginTicketFor(uid, `browser ${uid}`)}`);
});
