import type { UserState } from "../../wire/account";
import type { UnknownFields } from "../../wire/replies";
import { toInt, toText } from "../base/read";

/** What a user does now, as lists show it. */
export interface UserConfig {
  uid: number;
  online: boolean;
  /** The voice room that the user is in, 0 without one. */
  room: number;
  roomicon: string;
  /** The purpose of the room; empty for a plain chat. */
  prefix: string;
}

/** Reads an entry of `cloud/all`. */
export function readUserPresence({ uid, online, room, roomicon, prefix }: UnknownFields<UserState>): UserConfig {
  return { uid: toInt(uid), online: toInt(online) > 0, room: toInt(room), roomicon: toText(roomicon), prefix: toText(prefix) };
}
