import { toMap, toText } from "../../base/read";
import { System } from "../../base/System";
import { Xhr } from "../../base/Xhr";
import { Toast } from "../../kit/Toast";
import { R } from "./R";

type Form = Record<string, string | number>;
interface Says {
  toastError?: boolean;
  toastSuccess?: boolean;
}

/** "error.defend": a word for the client in the place of a text. */
const isCode = (text: string) => /^error\.\w+$/.test(text);

/**
 * Asks for what a tap wants and says how it went. A refusal comes back whole, since some carry more than a text;
 * undefined means that no answer came. What the tap changed comes back with the room's next refresh.
 */
export async function xhrAutoError(path: string, form: Form, { toastError = true, toastSuccess = true }: Says = {}) {
  const { value, error } = await Xhr.postJson(System.domain + path, form);
  const reply = error ? undefined : toMap(value);
  const failed = error ? error.message : reply?.success === false ? toText(reply.msg) : undefined;
  if (failed === undefined) toastSuccess && Toast.show(R.string("room_operate_ok"));
  else if (toastError && !isCode(failed)) Toast.show(failed);
  return reply;
}

/** Everything that a person may do to a room from outside of it, by its number. */
export const roomApi = {
  /** -1 takes any free seat. `uid` names somebody else, whom a manager seats. */
  joinMic: (rid: number, position: number, uid = 0, says?: Says) => xhrAutoError("room/joinMic", { rid, position, uid }, says),
  leavelMic: (rid: number, uid = 0) => xhrAutoError("room/leavelMic", { rid, uid }),
  opMic: (
    rid: number,
    position: number,
    op: "lockMic" | "unlockMic" | "forbiddenMic" | "unforbiddenMic" | "package-clear" | "timer",
    minutes = 0,
  ) => xhrAutoError("room/opMic", { rid, op, position, duration: minutes }),
  queue: (rid: number, boss = false) => xhrAutoError("room/queue", { rid, position: -1, boss: boss ? 1 : 0 }),
  cpSetState: (rid: number, state: "wait" | "reward" | "switch" | "result") => xhrAutoError("roomcp/setState", { rid, state }),
  opSetting: (rid: number, type: string, value: string | number) =>
    xhrAutoError(`room/setting/?rid=${rid}`, { rid, type, value }),
  displayMessage: (rid: number, hide = false) => xhrAutoError("room/displayMessage", { rid, display: hide ? 0 : 1 }),
  kickout: (rid: number, uid: number, position: number, seconds: number) =>
    xhrAutoError("room/kickout", { rid, uid, position, time: seconds }),
  close: (rid: number) => xhrAutoError("room/close", { rid, deleted: 1 }),
  orderEnd: (rid: number, id: number) => xhrAutoError("room/orderEnd", { rid, id }),
};
