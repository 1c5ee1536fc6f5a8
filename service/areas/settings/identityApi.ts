import { cut } from "../../../wire/cut";
import type { Identity } from "../../../wire/identity";
import certifier from "../../pages/certifier.html?raw";
import certify from "../../pages/certify.html?raw";
import { api, reply } from "../../server/api";
import { readForm, readWords } from "../../server/form";
import { addressOf, http } from "../../server/http";
import type { Account } from "../../world/accounts";
import { beginCheck, endCheck, papersOf, waitingName } from "../../world/identities";

function identityOf(me: Account): Identity {
  const { name, number } = papersOf(me);
  return { cardname: name, cardnum: number, state: me.idcard };
}

api("account/idcard", ({ me }) => identityOf(me));
api("certify/query", ({ me }) => identityOf(me));

api("account/idset", ({ me, form: { cardname, cardnum }, origin }) =>
  certify
    .replaceAll("{{key}}", beginCheck(me, { name: cardname.trim(), number: cardnum.toUpperCase() }))
    .replace("{{gateway}}", `${origin.replace("//api.", "//pay.")}/gateway`),
);

/** Plays the provider, who takes the check by a form and leads on to Alipay. */
http.post("/pay./gateway", async (c) => {
  const { fields } = await readForm(c.req.raw, addressOf(c));
  return c.redirect(`/certifier?${new URLSearchParams({ key: fields.key ?? "" })}`, 303);
});

/** Plays Alipay, which asks its user whether he is that person. */
http.on("GET", ["/certifier", "/pay./certifier"], (c) => {
  if (c.req.path.startsWith("/pay.")) c.header("x-frame-options", "DENY"); // as providers do
  const name = waitingName(c.req.query("key") ?? "");
  // a single sign can be no markup
  return c.html(certifier.replace("{{state}}", name ? "open" : "gone").replace("{{name}}", () => cut(name ?? "", 1)));
});

http.on("POST", ["/certifier", "/pay./certifier"], (c) =>
  reply(c, async () => {
    const { agrees } = await readWords(c.req.raw);
    endCheck(c.req.query("key") ?? "", agrees === true);
  }),
);
