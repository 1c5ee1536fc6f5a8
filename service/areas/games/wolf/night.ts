/** The choices of a night, by seats; -1 is nobody. */
export interface Night {
  /** The victim that each wolf wants. */
  kills: [wolf: number, target: number][];
  /** The victim of most wolves, or in a tie a random one of theirs. */
  victim: number;
  guarded: number;
  isSaved: boolean;
  poisoned: number;
}

export const freshNight = (): Night => ({ kills: [], victim: -1, guarded: -1, isSaved: false, poisoned: -1 });

/** The seats that were chosen most often, in the order in which they were first chosen. */
export function mostChosenSeats(choices: readonly (readonly [by: number, target: number])[]): number[] {
  const counts = new Map<number, number>();
  for (const [, target] of choices) counts.set(target, (counts.get(target) ?? 0) + 1);
  const maxCount = Math.max(...counts.values());
  return [...counts].flatMap(([target, count]) => (count === maxCount ? target : []));
}

/** The seats of those who die in a night. Neither guard nor antidote helps against poison. */
export function nightDeaths({ victim, guarded, isSaved, poisoned }: Night): number[] {
  const isKilled = victim >= 0 && victim !== guarded && !isSaved;
  const dead = new Set([...(isKilled ? [victim] : []), ...(poisoned >= 0 ? [poisoned] : [])]);
  return [...dead].sort((one, other) => one - other);
}
