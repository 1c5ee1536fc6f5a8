/** Those who listen to a native side that speaks by itself. */
export function audience() {
  const ears = new Set<(event: unknown) => void>();
  return {
    tell(event: unknown) {
      for (const hear of ears) hear(event);
    },
    listen(hear: (event: unknown) => void, life?: AbortSignal) {
      ears.add(hear);
      life?.addEventListener("abort", () => ears.delete(hear), { once: true });
    },
  };
}
