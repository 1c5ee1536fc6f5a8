import { randomUUID } from "node:crypto";
import type { Content } from "../../../wire/im";
import { accounts } from "../../world/accounts";
import { mail, type Sent } from "./mail";

const objects: Record<string, string> = { info: "RC:InfoNtf", map: "RC:LBSMsg" };

type To = number | { group: number };

/** A message of the service, or of somebody whom it plays. Nothing is checked. */
export function sendMessage(from: number, to: To, content: Content | string): Sent {
  const { name = "", icon = "" } = accounts.get(from) ?? {};
  const { type = "text", ...rest } = typeof content === "string" ? { content } : content;
  return mail.post({
    messageUId: `${from}.${randomUUID()}`,
    from,
    ...(typeof to === "number" ? { type: "private", to } : { type: "group", to: to.group }),
    objectName: objects[type] ?? "RC:TxtMsg",
    content: { type, ...rest, user: { id: `${from}`, name, portraitUri: icon } },
  });
}

/** The house's own voice. */
export const house = 100000000;

/** Tells a client to do something. It waits for one that is away. */
export function sendCommand(to: To, name: string, data: unknown, from = house) {
  mail.post({
    messageUId: `${from}.${randomUUID()}`,
    from,
    ...(typeof to === "number" ? { type: "private", to } : { type: "group", to: to.group }),
    objectName: "RC:CmdMsg",
    content: { name, data: JSON.stringify(data) },
  });
}
