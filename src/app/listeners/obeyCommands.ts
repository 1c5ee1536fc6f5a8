import type { CommandName } from "../../../wire/im";
import { eventCenter } from "../../base/events";
import { System } from "../../base/phone/System";
import { toInt, toObject, toText } from "../../base/read";
import { changeDomain } from "../../base/requests/mainDomain";
import { DataRepository } from "../../base/session/DataRepository";
import { loginLife } from "../../base/session/loginLife";
import { Session } from "../../base/session/Session";
import { JuvenilesMode } from "../../features/settings/juveniles/JuvenilesMode";
import { Toast } from "../../kit/dialogs/Toast";
import { isBeforeLogin } from "../../kit/login/loginTime";
import { emitOrderChange } from "../../kit/orders/emitOrderChange";
import { Im } from "../../link/im/Im";
import { ownSender } from "../../link/im/invitationsApi";
import { MessageContent } from "../../link/im/MessageContent";
import { R } from "./R";

type Map = Record<string, unknown>;
interface Command {
  data: Map;
  /** The conversation in which the command arrived. */
  targetId: unknown;
  sentTime: number;
  /** The number of messages of the same batch that are still to come. */
  left: number;
}

/** Adds a message to a conversation on this device only. */
async function note(
  type: "private" | "group",
  target: unknown,
  kind: "text" | "info",
  content: string,
  { data, left, sentTime }: Command,
) {
  const id = toInt(target);
  if (id <= 0 || !content) return;
  const extra = JSON.stringify(data);
  // the message gets the command's time, because the command may have waited until this phone was online
  const draft = new MessageContent({ type: kind, user: ownSender(), content, extra, sentStatus: "SENT", sentTime });
  const message = await Im.insertMessage(type, `${id}`, draft);
  if (message) eventCenter.emit("im.message.sent", { messageId: message.messageId, left });
}

/** Commands that other users' clients may send, so they must do no harm. */
const notices: { [Name in CommandName]?: (given: Command) => Promise<void> } = {
  "chat.gift": (given) => note("private", given.targetId, "text", R.string("send_gift"), given),
  "chat.package": (given) => note("private", given.targetId, "text", R.string("send_package"), given),
  "group.package": (given) => note("group", given.data.groupId, "text", R.string("send_package"), given),
  // companions' clients send this command, too, so it only makes the app reload the order
  "order.state": async () => emitOrderChange(),
  "group.package.notify": (given) => note("group", given.data.groupId, "info", toText(given.data.message), given),
};

/** Commands that only the service may send. */
const orders: { [Name in CommandName]?: (data: Map) => unknown } = {
  async sync(account) {
    if (!Session.isLogined || !Session.isOwn(account)) return;
    await Session.setValues(account);
    await DataRepository.sync();
  },
  "kick.out"() {
    Session.logout();
    Toast.show(R.string("login_over"));
  },
  "domain.change": changeDomain,
  /** Ends youth mode. Sent if an adult forgot the password and proved his identity to the help desk. */
  async "juveniles.end"() {
    await JuvenilesMode.turn(false);
    await JuvenilesMode.setPassword("");
  },
};

eventCenter.addPermanentListener("im.cmd", async ({ name, data, left, message }) => {
  const [sender, sentTime] = [toInt(message.senderUserId), toInt(message.sentTime)];
  const login = loginLife();
  try {
    if (Object.hasOwn(notices, name)) await notices[name]?.({ data: toObject(data), left, targetId: message.targetId, sentTime });
    else if (!Object.hasOwn(orders, name) || (await isBeforeLogin(sentTime)) || login.aborted) return;
    else if (sender > 0 && System.isSystemUser(sender)) await orders[name]?.(toObject(data));
    else console.warn(`${name} came from somebody who may not order it`);
  } catch (error) {
    reportError(error);
  }
});
