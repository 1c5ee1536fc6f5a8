/** The nearest ancestor that scrolls vertically. */
export function scrollerOf(element: Element) {
  let at = element.parentElement;
  while (at && !/auto|scroll/.test(getComputedStyle(at).overflowY)) at = at.parentElement;
  return at;
}
