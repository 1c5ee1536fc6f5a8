const hold = (event: Event) => event.preventDefault();

/**
 * For a button that is held down, as its `ref`. A finger that slides off it with speed would be a fling to the browser,
 * which then takes the next tap to stop it. React's own listeners cannot prevent that.
 */
export function held(button: HTMLElement | null) {
  button?.addEventListener("touchstart", hold, { passive: false });
  return () => button?.removeEventListener("touchstart", hold);
}
