/*
 * Turns the filter groups sent by the service into the form that the filter and its widgets use.
 */
import { filterTypes, type FilterGroup as SentGroup } from "../../../../wire/filters";
import type { Untrusted } from "../../../../wire/replies";
import { oneOf, toInt, toItems, toList, toText } from "../../../base/read";
import type { FilterGroup } from "./Filter";

/**
 * Gives single values and lists one form: 2 becomes ["2"], and [10, 50] becomes ["10", "50"].
 */
const toValue = (value: unknown) => (Array.isArray(value) ? value : [value]).map((one) => toText(one));

/**
 * A `value` that isn't an array, such as null, becomes undefined and keeps the group out of
 * requests until the user chooses.
 */
export const readGroups = (sent: Untrusted<SentGroup[]> | undefined): FilterGroup[] =>
  toItems(sent, ({ key, name, type, value, data, min, max }) => ({
    key: toText(key),
    name: toText(name),
    type: oneOf(filterTypes, type),
    value: Array.isArray(value) ? toValue(toList(value)) : undefined,
    options: toItems(data, ({ name, key }) => ({ name: toText(name), value: toValue(key) })),
    min: toInt(min),
    max: toInt(max),
  }));
