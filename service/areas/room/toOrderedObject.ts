/** An object that keeps its numeric keys in this order when sent: the first one voted for comes first. */
export function toOrderedObject<Value>(entries: readonly (readonly [key: number, value: Value])[]): Record<number, Value> {
  const keys = entries.map(([key]) => `${key}`);
  return new Proxy(Object.fromEntries(entries), { ownKeys: () => keys });
}
