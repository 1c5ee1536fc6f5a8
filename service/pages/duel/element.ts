export function element<Name extends keyof HTMLElementTagNameMap>(name: Name, className: string, ...inside: (Node | string)[]) {
  const made = document.createElement(name);
  made.className = className;
  made.append(...inside);
  return made;
}
