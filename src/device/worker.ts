/*
 * Answers the calls posted to this worker, either from the app database or from the messenger with
 * its message database. Both wait for one storage takeover, whose outcome is announced as `ready`
 * or `unborn`. The answer to a call carries the `id` of that call, so answers may leave in any
 * order.
 */
import type { WorkerCall, WorkerMessage } from "./background";
import { PlatformException } from "./channel";
import { appDatabase } from "./database/database";
import { probeStorageFull } from "./database/probeStorageFull";
import { takeOverStorage } from "./database/takeOverStorage";
import { type StorageLoss, troubleOf } from "./database/trouble";
import { Messenger } from "./im/Messenger";
import { openMessageDatabase } from "./im/openMessageDatabase";

const say = (word: WorkerMessage) => postMessage(word);
const lost = async (loss: StorageLoss) =>
  say({ event: "lost", data: loss === "failed" && (await probeStorageFull().catch(() => false)) ? "full" : loss });
const storage = takeOverStorage(self.name, { moved: () => say({ event: "moved" }), lost });
storage.then(
  () => say({ event: "ready" }),
  () => say({ event: "unborn" }),
);
const database = appDatabase(storage);
const messenger = storage.then((take) => new Messenger(openMessageDatabase(take), (data) => say({ event: "im", data })));
messenger.catch(() => {}); // each call reports the failure to its caller

let failedAt = Number.NEGATIVE_INFINITY;

/**
 * Reopens a message store that fails; the service sends what it lacks. A second failure within a minute replaces it by memory.
 * Returns whether the store was the cause.
 */
async function heal(error: unknown): Promise<boolean> {
  let trouble = troubleOf(error);
  if (!trouble) return false;
  console.warn("The message database is opened again", error);
  const now = performance.now();
  // The first failure never counts as repeated, as `failedAt` starts at minus infinity. Failures
  // at 10 s and 50 s are 40,000 ms apart, so the second one does. The comparison must come before
  // `failedAt` is set.
  const isFailing = trouble === "failed" && now - failedAt < 60_000;
  if (trouble === "failed") failedAt = now;
  if (isFailing) trouble = "full";
  (await messenger).renew(openMessageDatabase(await storage, trouble));
  if (trouble === "full") void lost(isFailing ? "failed" : "full");
  return true;
}
// handles errors that belong to no call, such as those of the messenger's connection
self.addEventListener("error", ({ error }) => heal(error));
self.addEventListener("unhandledrejection", ({ reason }) => heal(reason));

async function answer(call: WorkerCall, tries = 1): Promise<unknown> {
  if (call.part === "database") return database[call.method as keyof typeof database](call.argument as never);
  const im = await messenger;
  // No `await` stands between this and the method call below, so another user's call cannot slip
  // in between.
  im.serve(call.user.uid, call.user.address);
  try {
    return await (im as unknown as Record<string, (argument: unknown) => unknown>)[call.method]?.(call.argument);
  } catch (error) {
    // Gives a call three attempts at most. The third failure goes to the caller without another
    // reopening.
    if (tries === 3 || !(await heal(error))) throw error;
    return answer(call, tries + 1);
  }
}

self.onmessage = async ({ data }: MessageEvent<WorkerCall & { id: number }>) => {
  const { id } = data;
  try {
    // Inside the `try`, so a value that cannot be cloned is also reported as an error.
    say({ id, value: await answer(data) });
  } catch (error) {
    const code = error instanceof PlatformException ? error.code : "failed";
    say({ id, error: { code, message: error instanceof Error ? error.message : `${error}` } });
  }
};
