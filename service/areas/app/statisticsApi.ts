import { publicApi } from "../../server/api";
import { registerCommand } from "../../server/control";
import { httpApp } from "../../server/httpApp";

type Report = Record<string, string | boolean>;

declare module "../../server/control" {
  interface Commands {
    /**
     * What clients reported, oldest first: page views and the like by their `tp` and the `host` of the request, the steps of a
     * new installation by their `action`.
     */
    reports(args: object): Report[];
  }
}

const reports: Report[] = [];

function note(report: Report) {
  reports.push(report);
  if (reports.length > 1000) reports.shift();
}

httpApp.get("/log./qz", (c) => {
  note({ ...c.req.query(), host: new URL(c.req.url).hostname });
  return c.body(null);
});

/** Responds with "1" to the report of a login, after which an installation needs to report no further steps. */
publicApi("cloud/statistics", ({ form }) => {
  note(form);
  return form.action === "login.succ" ? "1" : "0";
});

publicApi("cloud/uversion", ({ form }) => note(form));

registerCommand("reports", () => reports);
