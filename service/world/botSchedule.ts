import { setWorldTimeout } from "./clock";

interface Habit {
  every: number;
  act(): unknown;
}

const habits: Habit[] = [];

/** What simulated people do again and again. They sleep until `beginHabits`, or until a test lets them live for a while. */
export function scheduleBots(ms: number, act: () => unknown) {
  habits.push({ every: ms, act });
}

/** One who stumbles does not take the others along. */
async function perform({ act }: Habit) {
  try {
    await act();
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

export function beginHabits() {
  for (const habit of habits) {
    const next = (): unknown => setWorldTimeout(habit.every, () => perform(habit).then(next));
    next();
  }
}
