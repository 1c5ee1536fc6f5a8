import { type RecruitRequest, recruitErrors } from "../../../wire/premade";
import type { ApiPath, Replies, ReplyExtrasOf, Untrusted, UntrustedFields } from "../../../wire/replies";
import type { Serial } from "../../../wire/requestSchema";
import type { LoveState, RoomSettingName, SeatOperation } from "../../../wire/room";
import { oneOf, toInt, toItems, toObject, toText } from "../../base/read";
import { ask, envelopeFields, requestUrl } from "../../base/requests/ask";
import type { FormFields } from "../../base/requests/encodeForm";
import type { FormOf } from "../../base/requests/RequestOptions";
import { Xhr } from "../../base/requests/Xhr";
import { XhrError } from "../../base/requests/XhrError";
import { Session } from "../../base/session/Session";
import { Toast } from "../../kit/dialogs/Toast";
import type { SafePromise } from "../../toolkit/SafePromise";
import { R } from "./R";
import { currentRoomBox } from "./session/currentRoomBox";

interface Says {
  toastError?: boolean;
  toastSuccess?: boolean;
}
/** A whole response, also of a refusal, because some carry more than a text. */
type Whole<At extends ApiPath> = UntrustedFields<ReplyExtrasOf<At>> & {
  data?: Untrusted<Replies[At]>;
  success?: unknown;
  msg?: unknown;
};

/** Paths that need the room's id in the query string, too. */
const inAddress = new Set<string>(["room/setting/", "agora/report/"]);

/** Whether a text is a code for the client, such as "error.defend". */
const isCode = (text: string) => /^error\.\w+$/.test(text);

/** Sends a user's action and shows its outcome. Undefined: no response. The change comes with the next refresh. */
function xhrAutoError<At extends ApiPath>(
  path: At | `${At}/`,
  form: FormOf<At> & { rid: number },
  says?: Says,
): SafePromise<Whole<At> | undefined>;
async function xhrAutoError<At extends ApiPath>(
  path: At | `${At}/`,
  form: FormOf<At> & { rid: number },
  { toastError = true, toastSuccess = true }: Says = {},
) {
  const [before, room] = [Toast.text, currentRoomBox.get()];
  const url = requestUrl(path, inAddress.has(path) ? { rid: form.rid } : undefined);
  const { value, error } = await Xhr.postJson(url, form as FormFields, { marks: envelopeFields });
  const reply = error ? undefined : toObject(value);
  const failed = error ? error.message : reply?.success === false ? toText(reply.msg) : undefined;
  // keeps a toast that was shown meanwhile, such as the one about a missing microphone
  const hasNews = Toast.text !== undefined && Toast.text !== before;
  if (failed === undefined) toastSuccess && !hasNews && Toast.show(R.string("room_operate_ok"));
  else if (toastError && failed && !isCode(failed) && !room?.life.aborted) Toast.show(failed); // no toast after the user has left
  return reply as Whole<At> | undefined;
}

const quietly = { toastSuccess: false };

/** Actions of a user on a room, by the room's id. Also for rooms that he is not in. */
export const roomApi = {
  /** `position` -1: any free seat. `uid`: the user whom a manager seats, else 0. */
  joinMic: (rid: number, position: number, uid = 0, says?: Says) => xhrAutoError("room/joinMic", { rid, position, uid }, says),
  /** `uid`: the user who leaves the seat, also if it is his own. */
  leavelMic: (rid: number, uid: number, says?: Says) => xhrAutoError("room/leavelMic", { rid, uid }, says),
  opMic: (rid: number, position: number, op: SeatOperation, minutes = 0) =>
    xhrAutoError("room/opMic", { rid, op, position, duration: minutes }),
  queue: (rid: number, boss = false, says?: Says) => xhrAutoError("room/queue", { rid, position: -1, boss }, says),
  cpSetState: (rid: number, state: LoveState) => xhrAutoError("roomcp/setState", { rid, state }),
  opSetting: (rid: number, type: RoomSettingName, value: string | number) =>
    xhrAutoError("room/setting/", { rid, type, value: `${value}` }),
  displayMessage: (rid: number, hide = false) => xhrAutoError("room/displayMessage", { rid, display: !hide }),
  kickout: (rid: number, uid: number, position: number, seconds: number) =>
    xhrAutoError("room/kickout", { rid, uid, position, time: seconds }),
  pardon: (rid: number, to: number) => xhrAutoError("room/unforbidden", { rid, to }),
  close: (rid: number) => xhrAutoError("room/close", { rid, deleted: true }),
  orderEnd: (rid: number, id: Serial) => xhrAutoError("room/orderEnd", { rid, id: id || "0" }),
  setAdmin: (rid: number, uid: number, op: "add" | "remove", admin = false) =>
    xhrAutoError("room/setAdmin", { rid, uid, admin, op }),
  addHot: (rid: number) => xhrAutoError("room/addHot", { rid }, quietly),
  guardOffer: (rid: number, uid: number) => xhrAutoError("room/defend/", { rid, uid }, quietly),
  choose: (rid: number, position: number, op: "add" | "cancel") => xhrAutoError("roomcp/setTarget", { rid, position, op }),
  reveal: (rid: number, position: number) => xhrAutoError("roomcp/setDisplay", { rid, position }),
  hide: (rid: number, hide: boolean) => xhrAutoError("room/roomstealth", { rid, hide }),
  stopMatch: (rid: number) => xhrAutoError("match/stop", { rid }, quietly),
  /** Reports users who are heard although they have no seat. */
  reportVoices: (rid: number, uids: number[]) =>
    xhrAutoError("agora/report/", { rid, uids }, { toastError: false, toastSuccess: false }),
};

/** Loads the room's description, which new visitors read. */
export const loadDescription = async (rid: number, signal: AbortSignal) =>
  toText(await ask("room/description/", { query: { rid }, signal }));

/** Loads whether the user may hide (2) or show himself again (1). */
export const loadStealth = async (rid: number, signal: AbortSignal) =>
  toInt(toObject(await ask("room/getroomstealth", { form: { rid }, signal })).stealth);

/** Calls players who fit `whom` into the room. "everybody" turns off the queue for seats instead. */
export async function recruitPlayers(
  rid: number,
  whom: RecruitRequest | "everybody",
): Promise<{ failed?: string; needs?: (typeof recruitErrors)[number] }> {
  const question =
    whom === "everybody"
      ? { query: { version: 2 }, form: { rid, mode: "auto" as const } }
      : { form: { uid: Session.uid, rid, ...whom } };
  try {
    await ask("match/call", question);
    return {};
  } catch (error) {
    const { message, reply } = error instanceof XhrError ? error : new XhrError("Unknown");
    const needs = oneOf(recruitErrors, reply.error);
    return needs ? { needs } : { failed: message };
  }
}

export const loadQueue = async (rid: number, isBoss: boolean, signal: AbortSignal) =>
  toItems(await ask("room/queue/", { form: { rid, position: -2, boss: isBoss }, signal }), (who) => ({
    uid: toInt(who.uid),
    icon: toText(who.icon),
    name: toText(who.name),
    age: toInt(who.year),
    sex: toInt(who.sex),
    vip: toInt(who.vip),
    title: toInt(who.title),
    /** How long this person has waited, in the service's words. */
    since: toText(who.dateline_diff),
  }));
export type QueuedPerson = Awaited<ReturnType<typeof loadQueue>>[number];

export const leaveQueue = (rid: number) => ask("room/queue/", { form: { rid, position: -3 } });

/** Loads the three people whom the user has followed last. */
export const loadLatestFollowedUids = async (signal: AbortSignal) =>
  toItems(await ask("friend/data", { form: { type: "follow", page: 1, pageSize: 3 }, signal }), ({ uid }) => toInt(uid));
