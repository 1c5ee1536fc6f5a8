import type { Identity } from "../../../wire/identity";
import { truncateText } from "../../../wire/truncateText";
import certifier from "../../pages/certifier.html?raw";
import certify from "../../pages/certify.html?raw";
import { api, sendReply } from "../../server/api";
import { readForm, readJsonBody } from "../../server/form";
import { clientAddressOf, httpApp } from "../../server/httpApp";
import type { Account } from "../../world/accounts";
import { finishIdentityCheck, maskedIdentityOf, pendingIdentityName, startIdentityCheck } from "../../world/identities";

function identityOf(me: Account): Identity {
  const { name, number } = maskedIdentityOf(me);
  return { cardname: name, cardnum: number, state: me.idcard };
}

api("account/idcard", ({ me }) => identityOf(me));
api("certify/query", ({ me }) => identityOf(me));

api("account/idset", ({ me, form: { cardname, cardnum }, origin }) =>
  certify
    .replaceAll("{{key}}", startIdentityCheck(me, { name: cardname.trim(), number: cardnum.toUpperCase() }))
    .replace("{{gateway}}", `${origin.replace("//api.", "//pay.")}/gateway`),
);

/** Simulates the identity provider: receives the form that starts a check, and redirects to Alipay. */
httpApp.post("/pay./gateway", async (c) => {
  const { fields } = await readForm(c.req.raw, clientAddressOf(c));
  return c.redirect(`/certifier?${new URLSearchParams({ key: fields.key ?? "" })}`, 303);
});

/** Simulates Alipay, which asks the user whether he is this person. */
httpApp.on("GET", ["/certifier", "/pay./certifier"], (c) => {
  if (c.req.path.startsWith("/pay.")) c.header("x-frame-options", "DENY"); // real identity providers forbid frames, too
  const name = pendingIdentityName(c.req.query("key") ?? "");
  // Only the first character of the name is shown, so it needs no escaping.
  return c.html(certifier.replace("{{state}}", name ? "open" : "gone").replace("{{name}}", () => truncateText(name ?? "", 1)));
});

httpApp.on("POST", ["/certifier", "/pay./certifier"], (c) =>
  sendReply(c, async () => {
    const { agrees } = await readJsonBody(c.req.raw);
    finishIdentityCheck(c.req.query("key") ?? "", agrees === true);
  }),
);
