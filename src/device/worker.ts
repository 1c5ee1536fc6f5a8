import type { Word } from "./background";
import { PlatformException } from "./channel";
import { appDatabase } from "./database/database";
import { takeStorage } from "./database/takeStorage";

const say = (word: Word) => postMessage(word);
const storage = takeStorage(self.name, () => say({ event: "moved" }));
const parts: Record<string, Record<string, (argument: never) => unknown>> = { database: appDatabase(storage) };

self.onmessage = async ({ data: { id, part, method, argument } }) => {
  try {
    say({ id, value: await parts[part]?.[method]?.(argument as never) });
  } catch (error) {
    const code = error instanceof PlatformException ? error.code : "failed";
    say({ id, error: { code, message: error instanceof Error ? error.message : `${error}` } });
  }
};
