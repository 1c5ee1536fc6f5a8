/** An object whose keys go out in this order, although they are numbers: whoever was voted for first stands first. */
export function toOrderedObject<Value>(entries: readonly (readonly [key: number, value: Value])[]): Record<number, Value> {
  const keys = entries.map(([key]) => `${key}`);
  return new Proxy(Object.fromEntries(entries), { ownKeys: () => keys });
}
