export function element<Name extends keyof HTMLElementTagNameMap>(name: Name, className: string, ...inside: (Node | string)[]) {
  const made = document.createElement(name);
  made.className = className;
  made.append(...inside);
  return made;
}

/** Updates a list by its keys. The elements before the first changed key stay. */
export function updateKeyedChildren(list: Element, keys: readonly string[], make: (at: number) => HTMLElement | SVGElement) {
  const shown = [...list.children] as HTMLElement[];
  const same = shown.findIndex(({ dataset }, at) => dataset.key !== keys[at]);
  const kept = same < 0 ? shown.length : same;
  for (const old of shown.slice(kept)) old.remove();
  for (const [at, key] of keys.entries()) {
    if (at < kept) continue;
    const made = make(at);
    made.dataset.key = key;
    list.append(made);
  }
}
