import { System } from "../../../base/phone/System";
import { toObject } from "../../../base/read";

/** Where games live: beside the service, and apart from the app, which they cannot reach from there. */
export const gameOrigin = () => new URL(System.domain.replace("//api.", "//game.")).origin;

/** The files of games, which a page at their own host keeps for us (`public/game`). */
export class GameFiles {
  readonly #port: MessagePort;
  readonly #waiting = new Map<number, { done(value: unknown): void; fail(error: Error): void }>();
  #count = 0;

  constructor(port: MessagePort) {
    this.#port = port;
    port.onmessage = ({ data }) => {
      const { id, value, error } = toObject(data);
      const waiting = this.#waiting.get(id as number);
      this.#waiting.delete(id as number);
      if (error === undefined) waiting?.done(value);
      else waiting?.fail(new Error(`${error}`));
    };
  }

  /** Undefined where there is no such file. */
  read = (path: string) => this.#ask({ act: "read", path }) as Promise<string | undefined>;

  write = (path: string, body: Uint8Array) => this.#ask({ act: "write", path, body });

  /** Leaves the frame to this page. */
  open(path: string) {
    this.#port.postMessage({ act: "open", path });
  }

  #ask(question: object) {
    return new Promise((done, fail) => {
      const id = ++this.#count;
      this.#waiting.set(id, { done, fail });
      this.#port.postMessage({ id, ...question });
    });
  }
}
