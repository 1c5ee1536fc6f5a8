import page from "../../pages/phoneAuth.html?raw";
import { isHere } from "../../server/control";
import { http } from "../../server/http";
import { phoneNumberOf, tokenFor } from "./phoneNumbers";

/** As if the user had chosen another way to log in. */
const unknown = `<script>parent.postMessage({ resultCode: "-72932" }, "*")</script>`;

/** Plays the operator's page of the one-key login. A true one feels which card is in the phone, this one believes its name. */
http.get("/phoneauth", (c) => {
  if (!isHere(c)) return c.html(unknown);
  const number = phoneNumberOf(c.req.query("device") ?? "");
  return c.html(page.replace("{{number}}", `${number.slice(0, 3)}****${number.slice(7)}`));
});

http.post("/phoneauth", (c) =>
  isHere(c) ? c.text(tokenFor(phoneNumberOf(c.req.query("device") ?? ""))) : c.text("No such phone", 403),
);
