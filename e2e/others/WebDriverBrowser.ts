import { expect } from "@playwright/test";

/** A touch, as both WebDriver protocols describe it. */
const press = (x: number, y: number) => [
  {
    type: "pointer",
    id: "finger",
    parameters: { pointerType: "mouse" },
    actions: [
      { type: "pointerMove", x: Math.round(x), y: Math.round(y) },
      { type: "pointerDown", button: 0 },
      { type: "pause", duration: 60 },
      { type: "pointerUp", button: 0 },
    ],
  },
];
const type = (text: string) => [
  {
    type: "key",
    id: "keys",
    actions: [...text].flatMap((value) => [
      { type: "keyDown", value },
      { type: "keyUp", value },
    ]),
  },
];
const enter = "\uE007";

/** Finds where a control with this name can be touched now. Runs in the page. */
function placeOf(name: string) {
  if (document.querySelector("[data-rests]")) return null; // a control that appeared under the last tap still ignores taps
  const controls = document.querySelectorAll<HTMLElement>("button, [role=button], [role=tab], a, input, textarea");
  const namesOf = (control: HTMLElement) => {
    const pictures = [...control.querySelectorAll("[alt], [aria-label]")].map(
      (part) => part.getAttribute("alt") ?? part.ariaLabel,
    );
    return [control.ariaLabel, control.getAttribute("placeholder"), control.textContent, ...pictures];
  };
  const whole = [...controls].filter((control) => namesOf(control).includes(name));
  for (const control of [...whole, ...controls]) {
    if (!namesOf(control).some((text) => text?.includes(name))) continue;
    const { x, y, width, height } = control.getBoundingClientRect();
    const [left, top] = [x + width / 2, y + height / 2];
    if (control.contains(document.elementFromPoint(left, top))) return { x: left, y: top };
  }
  return null;
}

/** A browser that Playwright does not drive, with the little that a short journey needs. */
export abstract class WebDriverBrowser {
  abstract open(address: string): Promise<unknown>;
  /** Evaluates an expression in the page. Its value travels as JSON. */
  abstract value(expression: string): Promise<unknown>;
  protected abstract act(actions: object[]): Promise<unknown>;

  /** Taps a control once it stands still, and no faster than a thumb: the app ignores the second half of a double tap. */
  async tap(name: string) {
    let [place, before]: unknown[] = [];
    await expect(async () => {
      before = place;
      place = await this.value(`JSON.stringify((${placeOf})(${JSON.stringify(name)}))`);
      expect(place, `${name} can be touched`).toContain("x");
      expect(place, `${name} stands still`).toBe(before);
    }).toPass({ intervals: [300] });
    const { x, y } = JSON.parse(`${place}`);
    await this.act(press(x, y));
  }

  write = (text: string) => this.act(type(text + enter));

  sees = (text: string) => expect.poll(() => this.value("document.body.innerText")).toContain(text);
}
