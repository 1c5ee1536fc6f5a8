import type { Socket } from "node:net";
import type { WebSocket } from "ws";
import { type Account, accounts } from "../world/accounts";
import { afterCommit } from "../world/kept";
import { pack } from "./pack";

/** A client's websocket. It belongs to the account of its token while that login lasts. */
export class ClientSocket {
  uid = 0;
  /** The digest of the login's token. */
  key = "";

  constructor(
    readonly socket: WebSocket,
    readonly stream: Socket,
  ) {}

  get me(): Account | undefined {
    return accounts.byKey(this.key);
  }

  /** Sends a message that a whole room gets. In a crowded room, messages are gathered and written together. */
  post(frame: Uint8Array, isCrowd: boolean) {
    afterCommit(() => {
      if (this.socket.readyState !== this.socket.OPEN) return;
      if (isCrowd) gather(this.stream);
      this.socket.send(frame);
    });
  }

  /** Sends any value as one MessagePack message, immediately and together with what `post` has gathered. */
  send(value: unknown) {
    if (this.socket.readyState !== this.socket.OPEN) return;
    const frame = pack(value);
    afterCommit(() => {
      this.socket.send(frame);
      this.stream.uncork();
    });
  }
}

const gathering = new Set<Socket>();

/** Gathers what is written to a connection, because writing to a thousand of them takes far longer than encoding the messages. */
function gather(stream: Socket) {
  if (gathering.has(stream)) return;
  if (!gathering.size) setTimeout(release, 150);
  gathering.add(stream);
  stream.cork();
}

function release() {
  for (const stream of gathering) stream.uncork();
  gathering.clear();
}
