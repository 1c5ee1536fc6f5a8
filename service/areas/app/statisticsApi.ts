import { createHash } from "node:crypto";
import deployment from "../../../wire/deployment.json";
import type { DomainRecord } from "../../../wire/reports";
import { openApi } from "../../server/api";
import { command } from "../../server/control";
import { http } from "../../server/http";

type Report = Record<string, string>;

declare module "../../server/control" {
  interface Commands {
    /**
     * What clients reported of themselves, oldest first: page views and the like by their `tp` and the `host` that they went to,
     * the steps of a new installation by their `action`.
     */
    reports(args: object): Report[];
    /** The main domain that the storage names to clients who look for a new one. Gives what "domain.change" tells the others. */
    moveTo(args: { domain: string; port: number }): { domain: string; port: number; key: string };
  }
}

const reports: Report[] = [];

function note(report: Report) {
  reports.push(report);
  if (reports.length > 1000) reports.shift();
}

http.get("/log./qz", (c) => {
  note({ ...c.req.query(), host: new URL(c.req.url).hostname });
  return c.body(null);
});

/** "1": somebody has logged in on this installation, so no further step needs reporting. */
openApi("cloud/statistics", ({ form }) => {
  note(form);
  return form.action === "login.succ" ? "1" : "0";
});

openApi("cloud/uversion", ({ query }) => note(query));

const sealed = (domain: string, port: number) => ({
  domain,
  port,
  key: createHash("md5").update(`${domain}${port}${deployment.domainCheckSalt}`).digest("hex"),
});
let place = sealed(deployment.mainDomain, 8080);

http.get("/storage/blank.png", (c) => {
  const { domain, port, key } = place;
  return c.json({ success: true, __domain: domain, __port: port, __key: key } satisfies DomainRecord);
});

command("reports", () => reports);
command("moveTo", ({ domain, port }) => (place = sealed(domain, port)));
