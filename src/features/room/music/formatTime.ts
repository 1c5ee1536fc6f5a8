const two = (count: number) => `${count}`.padStart(2, "0");

/** Minutes and seconds, also for more than an hour. */
export function formatTime(ms: number): string {
  const seconds = Math.trunc(ms / 1000);
  return `${two(Math.trunc(seconds / 60))}:${two(seconds % 60)}`;
}
