import { setImmediate as breathe } from "node:timers/promises";

const lessons: (() => boolean)[] = [];

/**
 * Registers training that runs step by step. The returned function returns the result, and finishes the training at once if
 * needed.
 */
export function registerTraining<Skill>(lesson: Generator<void, Skill>): () => Skill {
  let skill: Skill | undefined;
  /** The unfinished training. Dropped at its end, since the generator keeps all its data in memory. */
  let rest: typeof lesson | undefined = lesson;
  const goOn = () => {
    const step = rest?.next();
    if (step?.done) {
      skill = step.value;
      rest = undefined;
    }
    return rest !== undefined;
  };
  lessons.push(goOn);
  return () => {
    while (!skill) goOn();
    return skill;
  };
}

/** Finishes all training. Requests are handled between two steps. */
export async function finishTraining() {
  for (const goOn of lessons) while (goOn()) await breathe();
}
