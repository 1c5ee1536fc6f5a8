import type { WebSocket } from "ws";
import type { Pushes, PushName } from "../../wire/pushes";
import { type Account, accounts } from "../world/accounts";
import { unixNow } from "../world/clock";
import { transaction } from "../world/kept";
import { Refusal } from "../world/Refusal";
import { ClientSocket } from "./ClientSocket";
import { isContractOnly } from "./plain";
import { onJsonMessage, registerSocketPath } from "./sockets";

interface Framing {
  /** `msg`: the reason, if the request was refused. */
  reply(index: number, data: unknown, msg?: string): unknown;
  push(name: string, data: unknown): unknown;
}
interface Asked {
  op: string;
  data: Record<string, unknown>;
  index: number;
}
type Operation = (wire: ClientSocket, data: Record<string, unknown>) => unknown;

/** The clients connected to one port. They send requests in JSON, and get responses and pushes in MessagePack. */
class Wires {
  readonly #byUid = new Map<number, Set<ClientSocket>>();
  readonly #operations = new Map<string, Operation>();
  readonly #greets: ((me: Account, socket: WebSocket) => void)[] = [];
  readonly #framing: Framing;

  constructor(port: "app" | "room", framing: Framing) {
    this.#framing = framing;
    registerSocketPath(port, "/", (socket, query, request) => {
      const wire = new ClientSocket(socket, request.socket);
      const me = this.logIn(wire, query.get("token") ?? "");
      if (me) for (const greet of this.#greets) transaction(() => greet(me, socket));
      onJsonMessage<Asked>(
        socket,
        () => wire.me,
        (asked) => this.#answer(wire, asked),
      );
      socket.on("close", () => this.#forget(wire));
    });
    accounts.onLoginEnded(({ uid }) => {
      for (const wire of this.#byUid.get(uid) ?? []) if (!wire.me) wire.socket.close();
    });
  }

  /** Binds the connection to the account of this token, if there is one. */
  logIn(wire: ClientSocket, token: string): Account | undefined {
    this.#forget(wire);
    wire.key = accounts.keyOf(token);
    const { me } = wire;
    wire.uid = me?.uid ?? 0;
    if (me) this.#byUid.set(me.uid, (this.#byUid.get(me.uid) ?? new Set()).add(wire));
    return me;
  }

  #forget(wire: ClientSocket) {
    const own = this.#byUid.get(wire.uid);
    own?.delete(wire);
    if (!own?.size) this.#byUid.delete(wire.uid);
  }

  /** The accounts with an open connection. */
  get uids() {
    return this.#byUid.keys();
  }

  /** Calls `greet` for each new connection with a valid token in its URL. */
  onOpen(greet: (me: Account, socket: WebSocket) => void) {
    this.#greets.push(greet);
  }

  /** Calls `remind` for each new connection, to send again what the user may have missed. Not used if `isContractOnly`. */
  onReturn(remind: (me: Account) => void) {
    this.onOpen((me) => isContractOnly || remind(me));
  }

  /** Handles an operation. The result of `act` is the response; a `Refusal` sends its text. */
  on(op: string, act: Operation) {
    if (this.#operations.has(op)) throw new Error(`Two handlers for ${op}`);
    this.#operations.set(op, act);
  }

  of(uid: number) {
    return [...(this.#byUid.get(uid) ?? [])].filter(({ me }) => me);
  }

  /**
   * Sends the time to all clients after a shift of the clock. With the old time they would end countdowns that have just begun.
   */
  tellTime() {
    for (const wires of this.#byUid.values()) for (const wire of wires) wire.send(unixNow());
  }

  /** Pushes to all connections of an account. Returns whether there is one. */
  push<Name extends PushName>(uid: number, name: Name, data: Pushes[Name]): boolean {
    const wires = this.of(uid);
    for (const wire of wires) wire.send(this.#framing.push(name, data));
    return wires.length > 0;
  }

  async #answer(wire: ClientSocket, { op, data, index }: Asked) {
    if (op === "ping") return wire.send(unixNow());
    try {
      wire.send(this.#framing.reply(index, await transaction(() => this.#operations.get(op)?.(wire, data ?? {}))));
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      wire.send(this.#framing.reply(index, null, error.message));
    }
  }
}

export const appSockets = new Wires("app", {
  reply: (index, data, msg) => ({ _index: index, name: msg === undefined ? "ok" : "error", msg: msg ?? "", data }),
  push: (name, data) => ({ name, data }),
});

export const roomSockets = new Wires("room", {
  reply: (index, data, msg) => ({ i: index, s: msg === undefined, data, msg }),
  push: (name, data) => ({ content: { name, data } }),
});
