import type { Page } from "@playwright/test";

/**
 * The colours at these places of the drawing game's board, in hundredths of its width and height: "" where nothing is
 * drawn. Each channel is rounded to a multiple of 4, because a line may be slightly darker where two segments meet.
 */
export const drawnColorsAt = (page: Page, ...places: [x: number, y: number][]) =>
  page
    .locator("canvas")
    .first()
    .evaluate((canvas: HTMLCanvasElement, places) => {
      const { width, height } = canvas;
      const pixels = canvas.getContext("2d")?.getImageData(0, 0, width, height).data ?? [];
      return places.map(([x, y]) => {
        const at = 4 * (Math.round((y / 100) * height) * width + Math.round((x / 100) * width));
        const [alpha, ...colours] = [pixels[at + 3], ...pixels.slice(at, at + 3)];
        return alpha ? colours.map((value) => 4 * Math.round(value / 4)).join(" ") : "";
      });
    }, places);
