/*
 * Tells whether lanterns are drawn by a use of the gradient `warm`, since its definition is part
 * of each drawing either way.
 */
import { expect, test } from "vitest";
import { drawPicture } from "./registerPicture";
import "./roomGrounds";

test.each([
  ["normal", true],
  ["under", false],
  ["guess", false],
  ["wolf", false],
])("the background %s has lanterns: %s, because the seats of games fill the sky", async (name, has) => {
  const picture = `${await drawPicture(`static/background/room_background_${name}.jpg`)}`;
  expect(picture.includes('fill="url(#warm)"')).toBe(has);
});
