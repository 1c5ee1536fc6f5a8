import { randomUUID } from "node:crypto";
import type { CommandName, ImContent } from "../../../wire/im";
import { accounts } from "../../world/accounts";
import { messageLog, type StoredMessage } from "./messageLog";

const objects: Record<string, string> = { info: "RC:InfoNtf", map: "RC:LBSMsg" };

type To = number | { group: number };

/** A message of the service, or of somebody whom it plays. Nothing is checked. */
export function sendMessage(from: number, to: To, content: ImContent | string): StoredMessage {
  const { name = "", icon = "" } = accounts.get(from) ?? {};
  const { type = "text", ...rest } = typeof content === "string" ? { content } : content;
  return messageLog.post({
    messageUId: `${from}.${randomUUID()}`,
    from,
    ...(typeof to === "number" ? { type: "private", to } : { type: "group", to: to.group }),
    objectName: objects[type] ?? "RC:TxtMsg",
    content: { type, ...rest, user: { id: `${from}`, name, portraitUri: icon } },
  });
}

/** The house's own voice. */
export const houseUid = 100000000;

/** By what they say, and to whom. */
const commands = new Map<string, StoredMessage>();

/** Tells a client to do something. It waits for one that is away: once, however often others give the reason for it. */
export function sendCommand(to: To, name: CommandName, data: unknown, from = houseUid) {
  const content = { name, data: JSON.stringify(data) };
  const key = JSON.stringify([from, to, content]);
  const last = commands.get(key);
  if (last) messageLog.drop(last);
  if (commands.size > 1000) commands.clear(); // what was said long ago may wait twice
  const sent = messageLog.post({
    messageUId: `${from}.${randomUUID()}`,
    from,
    ...(typeof to === "number" ? { type: "private", to } : { type: "group", to: to.group }),
    objectName: "RC:CmdMsg",
    content,
  });
  commands.set(key, sent);
}
