import type { Call, Word } from "./background";
import { PlatformException } from "./channel";
import { appDatabase } from "./database/database";
import { takeStorage } from "./database/takeStorage";
import { troubleOf } from "./database/trouble";
import { Messenger } from "./im/Messenger";

const say = (word: Word) => postMessage(word);
const storage = takeStorage(self.name, () => say({ event: "moved" }));
storage.then(
  () => say({ event: "ready" }),
  () => say({ event: "unborn" }),
);
const database = appDatabase(storage);
const messenger = storage.then((take) => new Messenger(take("/messages.db"), (data) => say({ event: "im", data })));
messenger.catch(() => {}); // each call tells its own asker

/** A store that cannot be read or written is made anew, for the service has all messages. Tells whether that was the matter. */
async function heal(error: unknown): Promise<boolean> {
  const trouble = troubleOf(error);
  if (!trouble) return false;
  console.warn("The messages are fetched anew", error);
  (await messenger).renew((await storage)("/messages.db", trouble));
  if (trouble === "full") say({ event: "full" });
  return true;
}
// what comes over the messenger's line has no asker
self.addEventListener("error", ({ error }) => heal(error));
self.addEventListener("unhandledrejection", ({ reason }) => heal(reason));

async function answer(call: Call, isAgain = false): Promise<unknown> {
  if (call.part === "database") return database[call.method as keyof typeof database](call.argument as never);
  const im = await messenger;
  im.serve(call.user.uid, call.user.address);
  try {
    return await (im as unknown as Record<string, (argument: unknown) => unknown>)[call.method]?.(call.argument);
  } catch (error) {
    if (isAgain || !(await heal(error))) throw error;
    return answer(call, true);
  }
}

self.onmessage = async ({ data }: MessageEvent<Call & { id: number }>) => {
  const { id } = data;
  try {
    say({ id, value: await answer(data) });
  } catch (error) {
    const code = error instanceof PlatformException ? error.code : "failed";
    say({ id, error: { code, message: error instanceof Error ? error.message : `${error}` } });
  }
};
