import { toMap, toText } from "../../../base/read";
import { System } from "../../../base/System";
import { Xhr } from "../../../base/Xhr";
import { R } from "../R";
import { PasswordManager } from "./PasswordManager";

interface Options {
  /** The first time in this visit. */
  init: boolean;
  optimize: boolean;
  signal: AbortSignal;
}
/** All of the room, or why it stays closed. */
interface Answer {
  data?: Record<string, unknown>;
  error?: string;
  /** A password would open it. */
  password?: boolean;
}

export async function loadConfig(rid: number, { init, ...options }: Options): Promise<Answer> {
  const form = { rid, init: init ? 1 : 0, password: PasswordManager.getValue(rid) };
  try {
    const { value, error } = await Xhr.postJson(`${System.domain}room/config/?version=8`, form, options);
    if (error) return { error: error.message };
    const { success, msg, data: room, error: code, reason, _audioProfile, _audioScenario } = toMap(value);
    const data = { ...toMap(room), _audioProfile, _audioScenario };
    if (success !== false) return "config" in data ? { data } : { error: R.array("xhr_error_type_array")[6] ?? "" };
    if (code !== "password.require" && code !== "password.error") return { error: toText(msg) };
    PasswordManager.remove(rid);
    return { password: true, error: code === "password.require" ? R.string("room_need_password") : toText(reason ?? msg) };
  } catch (error) {
    if (options.signal.aborted) return {};
    throw error;
  }
}
