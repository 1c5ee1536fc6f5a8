/** Keeps the listeners of a native side that sends events. */
export function createListeners() {
  const ears = new Set<(event: unknown) => void>();
  return {
    tell(event: unknown) {
      for (const listener of ears) listener(event);
    },
    listen(listener: (event: unknown) => void, life?: AbortSignal) {
      ears.add(listener);
      life?.addEventListener("abort", () => ears.delete(listener), { once: true });
    },
  };
}
