import type { Call, Word } from "./background";
import { PlatformException } from "./channel";
import { appDatabase } from "./database/database";
import { takeStorage } from "./database/takeStorage";
import { Messenger } from "./im/Messenger";

const say = (word: Word) => postMessage(word);
const storage = takeStorage(self.name, () => say({ event: "moved" }));
const database = appDatabase(storage);
const messenger = storage.then((take) => new Messenger(take("/messages.db"), (data) => say({ event: "im", data })));
messenger.catch(() => {}); // each call tells its own asker

async function answer(call: Call): Promise<unknown> {
  if (call.part === "database") return database[call.method as keyof typeof database](call.argument as never);
  const im = await messenger;
  im.serve(call.user.uid, call.user.address);
  return (im as unknown as Record<string, (argument: unknown) => unknown>)[call.method]?.(call.argument);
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
