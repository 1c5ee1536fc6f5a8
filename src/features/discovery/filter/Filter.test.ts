/*
 * Checks how groups from the service become request fields, before and after a choice, and that a
 * filter built from an earlier one keeps that choice.
 */
import { expect, test } from "vitest";
import { Filter } from "./Filter";
import { readGroups } from "./readGroups";

const group = (key: string, value: unknown) => ({ key, name: key, data: [{ name: "10-50", key: [10, 50] }], value });

test("one value is sent as a field, two as a range, more as a list, and an earlier choice is kept", () => {
  // The null value leaves `none` without a preselection, so it adds no field to the criteria.
  const groups = readGroups([group("sex", [2]), group("price", ["0"]), group("tags", [1, 2, 3]), group("none", null)] as never);
  const filter = new Filter(groups);
  expect(filter.criteria).toEqual({ sex: "2", price: "0", tags: "[1, 2, 3]" });

  const [range] = groups[1]?.options ?? [];
  filter.choose("price", range?.value ?? []);
  expect(filter.isChosen("price", ["10", "50"])).toBe(true);
  expect(new Filter(groups, filter).criteria).toEqual({ sex: "2", pricemin: "10", pricemax: "50", tags: "[1, 2, 3]" });
});
