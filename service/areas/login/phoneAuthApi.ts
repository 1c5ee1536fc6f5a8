import page from "../../pages/phoneAuth.html?raw";
import { isFromThisMachine } from "../../server/control";
import { httpApp } from "../../server/httpApp";
import { operatorTokenFor, phoneNumberOf } from "./phoneNumbers";

/**
 * The response for browsers on other machines, which have no simulated SIM card: the client then offers other ways to log in.
 */
const unknown = `<script>parent.postMessage({ resultCode: "-72932" }, "*")</script>`;

/** Simulates the operator's page of the one-key login. A real one knows the SIM card; this one relies on the device id. */
httpApp.get("/phoneauth", (c) => {
  if (!isFromThisMachine(c)) return c.html(unknown);
  const number = phoneNumberOf(c.req.query("device") ?? "");
  return c.html(page.replace("{{number}}", `${number.slice(0, 3)}****${number.slice(7)}`));
});

httpApp.post("/phoneauth", (c) =>
  isFromThisMachine(c) ? c.text(operatorTokenFor(phoneNumberOf(c.req.query("device") ?? ""))) : c.text("No such phone", 403),
);
