import type { Socket } from "node:net";
import type { WebSocket } from "ws";
import { type Account, accounts } from "../world/accounts";
import { afterCommit } from "../world/kept";
import { encodeWebSocketFrame } from "./encodeWebSocketFrame";
import { pack } from "./pack";
import { mostUnsent } from "./sockets";

/** A client's websocket. It belongs to the account of its token for as long as that login lasts. */
export class ClientSocket {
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

  /** What a whole room is sent. In a crowd it waits for what follows within the next moment, and leaves with it in one piece. */
  post(frame: Uint8Array, isCrowd: boolean) {
    afterCommit(() => {
      if (this.socket.readyState !== this.socket.OPEN) return;
      if (isCrowd) gather(this.stream);
      this.stream.write(encodeWebSocketFrame(frame));
      if (this.stream.writableLength > mostUnsent) this.socket.terminate();
    });
  }

  /** Any value, as one MessagePack frame. It takes along what was gathered, and leaves at once. */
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

/** Writing to a thousand lines takes the system far longer than making what is written. */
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
