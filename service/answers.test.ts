import { expect, test } from "vitest";
import type { Asks } from "../wire/questions";
import { http } from "./server/http";

import.meta.glob(["./areas/**/*Api.ts"], { eager: true });
const areas = import.meta.glob<{ questions?: () => Asks }>("../wire/*.ts", { eager: true });

test("whatever can be asked is answered", () => {
  const answered = new Set(http.routes.map(({ path }) => path));
  const asked = Object.values(areas).flatMap(({ questions }) => Object.keys(questions?.() ?? {}));
  expect(asked.filter((path) => !answered.has(`/${path}`))).toEqual([]);
});
