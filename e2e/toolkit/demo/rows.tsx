import { longPressProps } from "../../../src/toolkit/pressable";

/** Counts an event in an attribute of the body, where tests read it. */
export const countEvent = (name: string) => {
  const seen = document.body.dataset;
  seen[name] = `${Number(seen[name] ?? 0) + 1}`;
};

export const rows = (name: string) =>
  Array.from({ length: 60 }, (_, n) => `${name}${n}`).map((row) => (
    <button
      key={row}
      type="button"
      data-row={row}
      onClick={() => countEvent("taps")}
      {...longPressProps(() => countEvent("holds"))}
    >
      {row}
    </button>
  ));
