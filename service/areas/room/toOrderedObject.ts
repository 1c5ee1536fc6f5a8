/** An object that is sent with its numeric keys in this order. JavaScript would sort them. */
export function toOrderedObject<Value>(entries: readonly (readonly [key: number, value: Value])[]): Record<number, Value> {
  const keys = entries.map(([key]) => `${key}`);
  return new Proxy(Object.fromEntries(entries), { ownKeys: () => keys });
}
