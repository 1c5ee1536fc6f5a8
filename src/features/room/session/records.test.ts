import { expect, test } from "vitest";
import { nameOfGame } from "./records";

test.each([
  [{ property: "Game", type: "juben", game: "wolf" }, "juben"],
  [{ property: "game", type: "joy", game: "Guess" }, "guess"],
  [{ property: "business", type: "juben" }, ""],
  [{ game: "chess" }, ""],
  [{ game: "none" }, ""],
])("in a room with %o the game is: %s", (config, name) => {
  expect(nameOfGame(config)).toBe(name);
});
