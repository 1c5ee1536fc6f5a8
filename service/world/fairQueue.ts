/** Limits slow work that runs at the same time: one task per caller, and `maxRunning` in all. More tasks wait in a queue. */
export function fairQueue(maxRunning: number) {
  const waiting: { by: unknown; begin(): void }[] = [];
  const busy = new Set<unknown>();

  function next() {
    const at = busy.size < maxRunning ? waiting.findIndex(({ by }) => !busy.has(by)) : -1;
    const [first] = at < 0 ? [] : waiting.splice(at, 1);
    if (!first) return;
    busy.add(first.by);
    first.begin();
  }

  return async <Result>(by: unknown, work: () => Promise<Result>): Promise<Result> => {
    await new Promise<void>((begin) => {
      waiting.push({ by, begin });
      next();
    });
    try {
      return await work();
    } finally {
      busy.delete(by);
      next();
    }
  };
}
