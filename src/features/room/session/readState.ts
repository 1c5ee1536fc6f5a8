import { toBool, toInt, toList, toMap, toText } from "../../../base/read";
import type { ChatRoomData } from "./ChatRoomData";
import { readCreator, toPurview } from "./records";

type Read = (value: unknown) => Partial<ChatRoomData>;

const toInts = (value: unknown) => toList(value).map((item) => toInt(item));
const toTexts = (value: unknown) => toList(value).map((item) => toText(item));
/** What is no list changes nothing. */
const uids =
  (name: "admins" | "wait" | "waitForBoss"): Read =>
  (value) =>
    Array.isArray(value) ? { [name]: toInts(value) } : {};
const audioMode =
  (name: "audioProfile" | "audioScenario"): Read =>
  (value) =>
    toInt(value, -1) >= 0 && toInt(value) <= 5 ? { [name]: toInt(value) } : {};

/** What the service's words mean, beside the configuration and the seats. */
const readers: Record<string, Read> = {
  createor: (value) => ({ creator: readCreator(toMap(value)) }),
  admins: uids("admins"),
  wait: uids("wait"),
  waitForBoss: uids("waitForBoss"),
  defends: (value) => (toList(value).length ? { defends: toInts(value) } : {}),
  purview: (value) => ({ purview: toPurview(value) }),
  match: (value) => ({ matchStatus: toInt(toMap(value).status) }),
  match_config: (value) => ({ isMatch: toBool(toMap(value).match), matchRoles: toTexts(toMap(value).roles) }),
  follow: (value) => ({ follow: toBool(value) }),
  need_verify: (value) => ({ needVerify: toInt(value) }),
  senderId: (value) => ({ senderId: toInt(value) }),
  ju_config: (expand) => ({ expand }),
  config: (value) => {
    const { themeSwitchBackground: themes } = toMap(value);
    return Array.isArray(themes) ? { themeSwitchBackground: toTexts(themes) } : {};
  },
  _audioProfile: audioMode("audioProfile"),
  _audioScenario: audioMode("audioScenario"),
};

export function readState(data: Record<string, unknown>): Partial<ChatRoomData> {
  const known = Object.entries(readers).filter(([key]) => key in data);
  return Object.assign({}, ...known.map(([key, read]) => read(data[key])));
}
