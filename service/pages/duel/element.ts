export function element<Name extends keyof HTMLElementTagNameMap>(name: Name, className: string, ...inside: (Node | string)[]) {
  const made = document.createElement(name);
  made.className = className;
  made.append(...inside);
  return made;
}

/** Brings a list up to date: what stands there stays as far as it is the same. */
export function keepUp(list: Element, keys: readonly string[], make: (at: number) => HTMLElement | SVGElement) {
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
