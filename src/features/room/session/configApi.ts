import type { ReplyExtrasOf, UntrustedFields } from "../../../../wire/replies";
import type { RequestFields } from "../../../../wire/requestSchema";
import { lockErrors, type RoomEntry } from "../../../../wire/room";
import { oneOf, toObject, toText } from "../../../base/read";
import { askReply } from "../../../base/requests/ask";
import { isOutcomeUnknown, XhrError } from "../../../base/requests/XhrError";
import { errorMessageOf } from "../../../base/words/errorMessageOf";
import { R } from "../R";
import { loadGameChunk } from "./games";
import { PasswordManager } from "./PasswordManager";
import { nameOfGame } from "./records";

interface Options {
  /** Whether this is the first request of the visit. */
  init: boolean;
  optimize: boolean;
  signal: AbortSignal;
  password: string;
}
/** A room's state as the service sends it. */
export type UntrustedRoom = UntrustedFields<RoomEntry & Pick<ReplyExtrasOf<"room/config">, "_audioProfile" | "_audioScenario">>;

/** Defaults for fields that the service may leave out. Without them an earlier value would stay. */
const usual = { purview: "normal", need_verify: 0 };

/** The room's state, or why it does not open. */
interface Answer {
  data?: UntrustedRoom;
  error?: string;
  /** Whether only the response is missing, and nothing was refused. */
  isLost?: boolean;
  /** Whether the room needs a password. */
  password?: boolean;
}

export async function loadConfig(rid: number, { init, password, ...options }: Options): Promise<Answer> {
  const form: RequestFields["room/config"] = { rid, init, password };
  try {
    const question = { query: { version: 8 }, form, tries: init ? 1 : 2, ...options };
    const { data, _audioProfile, _audioScenario } = await askReply("room/config/", question);
    const room = { ...usual, ...toObject(data), _audioProfile, _audioScenario };
    if (!("config" in room)) throw new XhrError("Json");
    await loadGameChunk(nameOfGame(room.config));
    return { data: room };
  } catch (error) {
    if (options.signal.aborted) return {};
    const { error: sent, reason } = error instanceof XhrError ? error.reply : {};
    const code = oneOf(lockErrors, sent);
    const text = errorMessageOf(error);
    if (!code) return { error: text, isLost: isOutcomeUnknown(error) };
    PasswordManager.remove(rid);
    return { password: true, error: code === "password.require" ? R.string("room_need_password") : toText(reason, text) };
  }
}
