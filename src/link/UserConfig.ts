import type { UserState } from "../../wire/account";
import type { UnknownFields } from "../../wire/replies";
import { toInt, toText } from "../base/read";

/** What a user does at this moment, as lists show it. */
export interface UserConfig {
  uid: number;
  online: boolean;
  /** The voice room that the user is in, 0 without one. */
  room: number;
  roomicon: string;
  /** What the room is for; empty for a mere chat. */
  prefix: string;
}

/** An entry of `cloud/all`. */
export function readUserPresence({ uid, online, room, roomicon, prefix }: UnknownFields<UserState>): UserConfig {
  return { uid: toInt(uid), online: toInt(online) > 0, room: toInt(room), roomicon: toText(roomicon), prefix: toText(prefix) };
}
