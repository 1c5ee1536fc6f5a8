type Fields = Record<string | symbol, unknown>;

const records = new WeakSet<object>();

/**
 * A copy of a value that tells of each change within, and gives the way back. Numbers and texts stay as they are.
 * The value itself is frozen: whoever went on changing it would change nothing that is kept.
 */
export function watched<Value>(value: Value, tell: (takeBack: () => void) => void): Value {
  if (typeof value !== "object" || value === null) return value;
  const isList = Array.isArray(value);
  if (!isList && ![Object.prototype, null].includes(Object.getPrototypeOf(value))) {
    throw new TypeError("Records hold plain values only. A Map in a Map comes from `inner(key)`.");
  }
  const inner = ([key, field]: [string, unknown]) => [key, watched(field, tell)] as const;
  const copy: Fields = Object.assign(isList ? [] : {}, Object.fromEntries(Object.entries(value).map(inner)));
  if (!records.has(value)) Object.freeze(value);

  const change = (act: () => boolean) => {
    const before = isList ? [...(copy as never)] : { ...copy };
    tell(() => {
      for (const key of Object.keys(copy)) delete copy[key];
      if (isList) copy.length = 0;
      Object.assign(copy, before);
    });
    return act();
  };
  const record = new Proxy(copy, {
    set: (_, key, next) =>
      (key in copy && Object.is(copy[key], next)) || change(() => Reflect.set(copy, key, watched(next, tell))),
    deleteProperty: (_, key) => !(key in copy) || change(() => Reflect.deleteProperty(copy, key)),
  });
  records.add(record);
  return record as Value;
}
