import { PlatformException } from "./channel";
import type { StorageLoss } from "./database/trouble";

interface Answer {
  id: number;
  value?: unknown;
  error?: { code: string; message: string };
}
/** A message from the worker: the response to a call, or an event. */
export type WorkerMessage =
  Answer | { event: "ready" | "unborn" | "moved" | "im"; data?: unknown } | { event: "lost"; data: StorageLoss };

export type WorkerCall = { method: string; argument?: unknown } & (
  | { part: "database" }
  /** `user`: the id of the logged-in user, and the service's address. */
  | { part: "im"; user: { uid: number; address: string } }
);

interface Ears {
  /** Another tab has taken over this device's storage. Database and messages no longer work on this page. */
  moved(): void;
  lost(loss: StorageLoss): void;
}

const waiting = new Map<number, { done(value: unknown): void; fail(error: unknown): void }>();
let toldByMessenger = (_event: unknown) => {};
let count = 0;
let ready: (worker: Worker) => void;
const started = new Promise<Worker>((done) => (ready = done));

/**
 * Starts the worker with the database and the messenger, and tries again if its code cannot be loaded. Calls wait until it is
 * ready.
 */
export function startWorker(device: string, ears: Ears) {
  const worker = new Worker(new URL("./worker.ts", import.meta.url), { type: "module", name: device });
  const tryAgain = () => {
    worker.terminate();
    setTimeout(() => startWorker(device, ears), 3000);
  };
  worker.onerror = (event) => event instanceof ErrorEvent || tryAgain(); // any other event means that the download failed
  worker.onmessage = ({ data }: MessageEvent<WorkerMessage>) => {
    if ("event" in data) {
      if (data.event === "im") toldByMessenger(data.data);
      else if (data.event === "ready") ready(worker);
      else if (data.event === "unborn") tryAgain();
      else if (data.event === "lost") ears.lost(data.data);
      else ears.moved();
      return;
    }
    const asker = waiting.get(data.id);
    waiting.delete(data.id);
    if (data.error) asker?.fail(new PlatformException(data.error.code, data.error.message));
    else asker?.done(data.value);
  };
}

export async function callWorker(call: WorkerCall): Promise<unknown> {
  const worker = await started;
  const id = ++count;
  return new Promise((done, fail) => {
    waiting.set(id, { done, fail });
    worker.postMessage({ id, ...call });
  });
}

export function onMessengerEvent(listener: (event: unknown) => void) {
  toldByMessenger = listener;
}
