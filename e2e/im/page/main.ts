/*
 * Starts the messaging services in a page without screens and offers them to the journeys as the
 * global `quorin`. The device and the settings come first, then the account, then the listeners,
 * and last the worker and the messaging itself. This order lets the services find a logged-in user
 * and leaves no early event unrecorded. Journeys read the results from the `happened` list and
 * from the services' own answers.
 */
import "../../../src/features/chat/register";
import { pageConfig } from "../../../src/base/deployment";
import { eventCenter } from "../../../src/base/events";
import { Config } from "../../../src/base/phone/Config";
import { Constant } from "../../../src/base/phone/Constant";
import { DeviceInfo } from "../../../src/base/phone/DeviceInfo";
import { LocalStorage } from "../../../src/base/phone/LocalStorage";
import { deviceSlot } from "../../../src/base/phone/platform";
import { System } from "../../../src/base/phone/System";
import { Session } from "../../../src/base/session/Session";
import { registerAppShell } from "../../../src/device/appShell";
import { startWorker } from "../../../src/device/background";
import { registerIm } from "../../../src/device/im/registerIm";
import { Im } from "../../../src/link/im/Im";
import { ownSender } from "../../../src/link/im/invitationsApi";
import { MessageContent } from "../../../src/link/im/MessageContent";
import { Rongcloud } from "../../../src/link/im/Rongcloud";

/** The app's messaging services without its screens, for journeys to call. */
registerAppShell(deviceSlot, { metadata: {}, build: { APPLICATION_ID: "", VERSION_CODE: 0, VERSION_NAME: "" } });
// Passed as a function because the account is set two steps later. Until then the uid reads as 0.
registerIm(() => ({ uid: Session.isLogined ? Session.uid : 0, address: System.domain }));
await Promise.all([Config.init(), Constant.init(), DeviceInfo.init()]);
await Session.setValues(pageConfig.account);

/** The events so far, each as its name and its data. */
const happened: string[] = [];
const note = (name: string) => (data: unknown) => happened.push(`${name} ${JSON.stringify(data)}`);
// An event that is missing here is not recorded, and a journey that expects it not to happen would
// then pass without testing anything.
for (const name of [
  "im.message.received",
  "im.cmd",
  "im.message.sent",
  "im.message.send.fail",
  "im.message.read.receipt.received",
  "im.message.recall",
  "im.conn.changed",
  "im.message.send.image.success",
  "im.message.record.duration.changed",
  "event.logout",
] as const) {
  eventCenter.addPermanentListener(name, note(name));
}

/**
 * `extra` is left out when it is undefined, but an empty text is kept.
 */
const text = (content: string, extra?: string) =>
  new MessageContent({ type: "text", user: ownSender(), content, ...(extra !== undefined && { extra }) });

const quorin = { Im, Rongcloud, LocalStorage, Session, happened, text, me: ownSender };
export type Quorin = typeof quorin;
Object.assign(globalThis, { quorin });

// These two add bare words without data, such as "moved", "damaged" or "full", so journeys can
// compare the whole line.
startWorker(deviceSlot, { moved: () => happened.push("moved"), lost: (loss) => happened.push(loss) });
void LocalStorage.init();
Im.init();
