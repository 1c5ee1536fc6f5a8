import { DataRepository } from "../../base/DataRepository";
import { eventCenter } from "../../base/events";
import { changeDomain } from "../../base/mainDomain";
import { toInt, toMap, toText } from "../../base/read";
import { Session } from "../../base/Session";
import { System } from "../../base/System";
import { Im } from "../../link/im/Im";
import { me } from "../../link/im/invitationsApi";
import { MessageContent } from "../../link/im/MessageContent";
import { R } from "../R";

type Map = Record<string, unknown>;

/** Puts a line into a conversation on this device alone. */
async function note(type: "private" | "group", target: unknown, kind: "text" | "info", content: string, data: Map) {
  const id = toInt(target);
  if (id <= 0 || !content) return;
  const draft = { type: kind, user: me(), content, extra: JSON.stringify(data), sentStatus: "SENT" };
  const message = await Im.insertMessage(type, `${id}`, new MessageContent(draft));
  if (message) eventCenter.emit("im.message.sent", { messageId: message.messageId, left: 0 });
}

/** What anybody's client may set off. */
const notices: Record<string, (data: Map, targetId: unknown) => Promise<void>> = {
  "chat.gift": (data, targetId) => note("private", targetId, "text", R.string("send_gift"), data),
  "chat.package": (data, targetId) => note("private", targetId, "text", R.string("send_package"), data),
  "group.package": (data) => note("group", data.groupId, "text", R.string("send_package"), data),
  "group.package.notify": (data) => note("group", data.groupId, "info", toText(data.message), data),
};

/** What only the service may order. */
const orders: Record<string, (data: Map) => unknown> = {
  async sync(account) {
    if (!Session.isLogined) return;
    await Session.setValues(account);
    await DataRepository.sync();
  },
  "kick.out": () => Session.logout(),
  "domain.change": changeDomain,
};

eventCenter.addListener("im.cmd", async ({ name, data, message }) => {
  const sender = toInt(message.senderUserId);
  try {
    if (Object.hasOwn(notices, name)) await notices[name]?.(toMap(data), message.targetId);
    else if (!Object.hasOwn(orders, name)) return;
    else if (sender > 0 && System.isSystemUser(sender)) await orders[name]?.(toMap(data));
    else console.warn(`${name} came from somebody who may not order it`);
  } catch (error) {
    reportError(error);
  }
});
