import { mkdirSync, readFileSync, writeFileSync } from "node:fs";
import { rename, writeFile } from "node:fs/promises";
import { join } from "node:path";

interface Part {
  save(): unknown;
  load(saved: never): void;
}

const parts = new Map<string, Part>();

/** A part of the world that outlives a restart of `npm start`. `save` gives what JSON can hold. */
export function keep<Saved>(name: string, save: () => Saved, load: (saved: Saved) => void) {
  parts.set(name, { save, load });
}

/** Takes up the world where it was left, and writes it down every second. Test copies never call this. */
export function keepWorld(folder: string) {
  const file = join(folder, "world.json");
  const write = () => JSON.stringify(Object.fromEntries([...parts].map(([name, part]) => [name, part.save()])));
  let written = "";
  let writing = false;

  mkdirSync(folder, { recursive: true });
  try {
    const saved = JSON.parse(readFileSync(file, "utf8"));
    for (const [name, part] of parts) if (name in saved) part.load(saved[name] as never);
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== "ENOENT") console.warn(`${file} cannot be read: a new world begins.`);
  }

  setInterval(async () => {
    const text = write();
    if (writing || text === written) return;
    writing = true;
    try {
      await writeFile(`${file}.new`, text, { mode: 0o600 });
      await rename(`${file}.new`, file); // a crash while writing leaves the old file whole
      written = text;
    } catch (error) {
      console.warn("The world could not be saved.", error);
    }
    writing = false;
  }, 1000).unref();

  for (const signal of ["SIGINT", "SIGTERM"] as const) {
    process.once(signal, () => {
      writeFileSync(file, write(), { mode: 0o600 });
      process.exit(0);
    });
  }
}
