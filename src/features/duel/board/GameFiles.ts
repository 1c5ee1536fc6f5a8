import { System } from "../../../base/phone/System";
import { toObject } from "../../../base/read";

/** The games' own origin, from which they cannot reach the app's data. */
export const gameOrigin = () => new URL(System.domain.replace("//api.", "//game.")).origin;

/** Access to the files of games, which a page at their own host stores (`public/game`). */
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

  /** Undefined if there is no such file. */
  read = (path: string) => this.#ask({ act: "read", path }) as Promise<string | undefined>;

  write = (path: string, body: Uint8Array) => this.#ask({ act: "write", path, body });

  /** Replaces the host's page in the frame by the stored page at `path`. */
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
