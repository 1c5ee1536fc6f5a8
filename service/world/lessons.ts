import { setImmediate as breathe } from "node:timers/promises";

const lessons: (() => boolean)[] = [];

/** What takes a moment to learn, step by step. Whoever needs the skill before that gets it at once. */
export function registerTraining<Skill>(lesson: Generator<void, Skill>): () => Skill {
  let skill: Skill | undefined;
  /** It holds on to whatever it needed on the way. */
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

/** Between two steps everybody is served. */
export async function finishTraining() {
  for (const goOn of lessons) while (goOn()) await breathe();
}
