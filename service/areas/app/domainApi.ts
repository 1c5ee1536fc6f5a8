import { createHash } from "node:crypto";
import deployment from "../../../wire/deployment.json";
import type { DomainRecord } from "../../../wire/reports";
import { registerCommand } from "../../server/control";
import { httpApp } from "../../server/httpApp";

declare module "../../server/control" {
  interface Commands {
    /** Sets the main domain for clients that look for a new one. Returns the data of a "domain.change" command. */
    moveTo(args: { domain: string; port: number }): { domain: string; port: number; key: string };
  }
}

const sealed = (domain: string, port: number) => ({
  domain,
  port,
  key: createHash("md5").update(`${domain}${port}${deployment.domainCheckSalt}`).digest("hex"),
});
let place = sealed(deployment.mainDomain, 8080);

httpApp.get("/storage/blank.png", (c) => {
  const { domain, port, key } = place;
  return c.json({ success: true, __domain: domain, __port: port, __key: key } satisfies DomainRecord);
});

registerCommand("moveTo", ({ domain, port }) => (place = sealed(domain, port)));
