import { randomUUID } from "node:crypto";
import type { CommandName, ImContent } from "../../../wire/im";
import { accounts } from "../../world/accounts";
import { messageLog, type StoredMessage } from "./messageLog";

const objects: Record<string, string> = { info: "RC:InfoNtf", map: "RC:LBSMsg" };

type To = number | { group: number };

/** Sends a message of the service or of a simulated user, without any checks. */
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

/** The service's own account, which sends commands and notices. */
export const systemSenderUid = 100000000;

/** The last command for each sender, receiver and content. */
const commands = new Map<string, StoredMessage>();

/** Sends a command to a client. Offline clients get equal commands only once. */
export function sendCommand(to: To, name: CommandName, data: unknown, from = systemSenderUid) {
  const content = { name, data: JSON.stringify(data) };
  const key = JSON.stringify([from, to, content]);
  const last = commands.get(key);
  if (last) messageLog.drop(last);
  if (commands.size > 1000) commands.clear(); // an old command may then arrive twice
  const sent = messageLog.post({
    messageUId: `${from}.${randomUUID()}`,
    from,
    ...(typeof to === "number" ? { type: "private", to } : { type: "group", to: to.group }),
    objectName: "RC:CmdMsg",
    content,
  });
  commands.set(key, sent);
}
