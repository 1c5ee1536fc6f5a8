/*
 * Checks, with stubbed requests, that `CompanionListsModel` looks for the city again only when it
 * loads page 1.
 */
import { expect, test, vi } from "vitest";
import type { RequestFields } from "../../../../wire/requestSchema";
import type { CityLocator } from "./CityLocator";
import { CompanionListsModel } from "./CompanionListsModel";
import * as api from "./companionsApi";

test("all pages of a list use the city of the first one, even if the phone has moved", async () => {
  const asked: RequestFields["home/list"][] = [];
  vi.spyOn(api, "loadDefaultSkillCid").mockResolvedValue(5);
  vi.spyOn(api, "loadCompanions").mockImplementation(async (question) => {
    asked.push(question);
    // Lists identify rows by `uid`, so each answer brings a new one.
    return { rows: [{ uid: asked.length } as api.Companion], more: true };
  });
  // Each guess takes the next city: the first load gets "021" and the refresh "755". A further
  // guess would give "", which is sent as "0" and fails the comparison.
  const cities = ["021", "755"];
  const city = { guess: async () => cities.shift() ?? "" } as unknown as CityLocator;
  const list = new CompanionListsModel(1, city, new AbortController().signal).list("hot");
  await vi.waitFor(() => expect(list.end).toBe("more"));
  await list.more();
  await list.refresh();
  await list.more();
  expect(asked.map(({ page, cityCode }) => [page, cityCode])).toEqual([
    [1, "021"],
    [2, "021"],
    [1, "755"],
    [2, "755"],
  ]);
});
