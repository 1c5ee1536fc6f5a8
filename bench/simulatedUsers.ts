import { runBotsFor } from "../service/world/botSchedule";
import { now, shiftClock } from "../service/world/clock";
import type { Figure } from "./figure";

/** The processor time that the simulated users need per second, in milliseconds, as the mean of `seconds`. */
async function work(seconds: number) {
  const before = process.cpuUsage();
  for (let second = 0; second < seconds; second += 60) {
    await runBotsFor(60_000);
    shiftClock(60_000);
  }
  const { user, system } = process.cpuUsage(before);
  return (user + system) / 1000 / seconds;
}

/** What the simulated users cost the service on an evening without any real users. */
export default async (): Promise<Figure[]> => {
  await Promise.all(Object.values(import.meta.glob(["../service/areas/**/*.ts", "!**/*.test.ts"])).map((load) => load()));
  shiftClock(new Date(now()).setHours(21, 0) - now());
  await work(300); // until they have opened their rooms
  return [{ name: "a second without real users", value: await work(1200), unit: "ms", limit: 5 }];
};
