/*
 * Renders `Picture` to a string under a faked `matchMedia` and checks that the markup names no
 * other address than the expected one.
 */
import { renderToString } from "react-dom/server";
import { afterEach, expect, test, vi } from "vitest";
import { Picture } from "./Picture";

afterEach(() => void vi.unstubAllGlobals());

test.each([
  [false, "/bars.webp"],
  [true, "/still.webp"],
])("an animated picture is replaced by a still one if the user prefers reduced motion: %s", (matches, shown) => {
  vi.stubGlobal("matchMedia", () => ({ matches }));
  // Without a role the address lands in an `img`, with one in a mask.
  for (const role of ["", "#brand-word"])
    expect(new Set(renderToString(<Picture src={`/bars.webp${role}\n/still.webp${role}`} />).match(/\/\w+\.webp/g))).toEqual(
      new Set([shown]),
    );
});
