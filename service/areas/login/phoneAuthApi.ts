import page from "../../pages/phoneAuth.html?raw";
import { http } from "../../server/http";
import { numberOf, tokenFor } from "./phoneNumbers";

/** Plays the operator's page of the one-key login. */
http.get("/phoneauth", (c) => {
  const number = numberOf(c.req.query("device") ?? "");
  return c.html(page.replace("{{number}}", `${number.slice(0, 3)}****${number.slice(7)}`));
});

http.post("/phoneauth", (c) => c.text(tokenFor(numberOf(c.req.query("device") ?? ""))));
