import type { Socket } from "node:net";
import { encode } from "@msgpack/msgpack";
import type { WebSocket } from "ws";
import { type Account, accounts } from "../world/accounts";

/** A client's websocket. It belongs to the account of its token for as long as that login lasts. */
export class Wire {
  uid = 0;
  /** Of the login. */
  key = "";

  constructor(
    readonly socket: WebSocket,
    readonly stream: Socket,
  ) {}

  get me(): Account | undefined {
    return accounts.byKey(this.key);
  }

  /** Any value, as one MessagePack frame. It takes along what was gathered, and leaves at once. */
  send(value: unknown) {
    if (this.socket.readyState === this.socket.OPEN) this.socket.send(encode(value, { ignoreUndefined: true }));
    this.stream.uncork();
  }
}

const gathering = new Set<Socket>();

/**
 * What this line is sent within the next moment leaves in one piece. For crowds: writing to a thousand lines
 * takes the system far longer than making what is written.
 */
export function gather({ stream }: Wire) {
  if (gathering.has(stream)) return;
  if (!gathering.size) setTimeout(release, 150);
  gathering.add(stream);
  stream.cork();
}

function release() {
  for (const stream of gathering) stream.uncork();
  gathering.clear();
}
