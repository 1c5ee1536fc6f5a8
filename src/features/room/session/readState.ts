import { toInt, toList, toObject } from "../../../base/read";
import type { ChatRoomData } from "./ChatRoomData";
import type { UntrustedRoom } from "./configApi";
import { readCreator, toPurview } from "./records";

type Read = (value: unknown) => Partial<ChatRoomData>;

const toInts = (value: unknown) => toList(value).map((item) => toInt(item));
/** Reads a list of user ids. Ignores values that are not lists. */
const uids =
  (name: "admins" | "wait" | "waitForBoss"): Read =>
  (value) =>
    Array.isArray(value) ? { [name]: toInts(value) } : {};
const audioMode =
  (name: "audioProfile" | "audioScenario"): Read =>
  (value) =>
    toInt(value, -1) >= 0 && toInt(value) <= 5 ? { [name]: toInt(value) } : {};

/** The fields that the room itself needs. All others are read from `room.data`, where they are used. */
const readers: { [Word in keyof UntrustedRoom]?: Read } = {
  createor: (value) => ({ creator: readCreator(toObject(value)) }),
  admins: uids("admins"),
  wait: uids("wait"),
  waitForBoss: uids("waitForBoss"),
  purview: (value) => ({ purview: toPurview(value) }),
  _audioProfile: audioMode("audioProfile"),
  _audioScenario: audioMode("audioScenario"),
};

export function readState(data: Partial<UntrustedRoom>): Partial<ChatRoomData> {
  const known = Object.entries(readers).filter(([word]) => word in data);
  return Object.assign({}, ...known.map(([word, read]) => read(data[word as keyof UntrustedRoom])));
}
