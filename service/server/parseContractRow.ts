/** Reads a row of contract.txt as a path and the places of its fields: `data{+uid}` is `data` and `+data.uid`. */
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
