import type { Word } from "./background";
import { PlatformException } from "./channel";
import { appDatabase } from "./database/database";
import { takeStorage } from "./database/takeStorage";
import { Messenger } from "./im/Messenger";

const say = (word: Word) => postMessage(word);
const storage = takeStorage(self.name, () => say({ event: "moved" }));
const parts: Record<string, unknown> = {
  database: appDatabase(storage),
  im: storage.then((take) => new Messenger(take("/messages.db"), (data) => say({ event: "im", data }))),
};

self.onmessage = async ({ data: { id, part, method, argument } }) => {
  try {
    const methods = (await parts[part]) as Record<string, (argument: unknown) => unknown>;
    say({ id, value: await methods[method]?.(argument) });
  } catch (error) {
    const code = error instanceof PlatformException ? error.code : "failed";
    say({ id, error: { code, message: error instanceof Error ? error.message : `${error}` } });
  }
};
