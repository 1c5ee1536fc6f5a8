/** Reads a row of contract.txt: a path, and where its fields lie. `data{+uid}` is `data` and `+data.uid`. */
export function parseContractRow(row: string): string[] {
  const around: string[] = [];
  return [...row.matchAll(/(\+?)([^\s{}]+)(\{?)|\}/g)].flatMap(([, mark = "", name, opens]) => {
    if (!name) {
      around.pop();
      return [];
    }
    const place = mark + [...around, name].join(".");
    if (opens) around.push(name);
    return place;
  });
}
