import { setWorldTimeout } from "./clock";
import { transaction } from "./kept";

interface Habit {
  every: number;
  act(): unknown;
}

const habits: Habit[] = [];

/** Repeats an action of simulated people every `ms`. Nothing runs before `startBotSchedule`, or `runBotsFor` in a test. */
export function scheduleBots(ms: number, act: () => unknown) {
  habits.push({ every: ms, act });
}

/** Undoes and logs the error of one action, so that the others go on. */
async function perform({ act }: Habit) {
  try {
    await transaction(act);
  } catch (error) {
    console.error(error);
  }
}

export async function runBotsFor(ms: number) {
  const moments = habits.flatMap((habit) =>
    Array.from({ length: Math.floor(ms / habit.every) }, (_, turn) => ({ at: (turn + 1) * habit.every, habit })),
  );
  for (const { habit } of moments.sort((a, b) => a.at - b.at)) await perform(habit);
}

export function startBotSchedule() {
  for (const habit of habits) {
    const next = (): unknown => setWorldTimeout(habit.every, () => void perform(habit).then(next));
    next();
  }
}
