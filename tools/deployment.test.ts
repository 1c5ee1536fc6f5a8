/*
 * Tries the check of deployment values on a valid set and on variations of it. `own` is derived
 * from the local service's values, so a new name in deployment.json is covered without an edit
 * here, unless its format needs one. Each row of the table replaces or adds one entry and names
 * the complete list of faults expected. The last test counts faults for a plain copy and for no
 * values at all.
 */
import { expect, test } from "vitest";
import localValues from "../wire/deployment.json";
import { deploymentFaults, shareableValues } from "./deployment.ts";

/**
 * `local` marks the local service itself and would be a fault in any other set.
 */
const { local: _, ...copy } = localValues;
/**
 * Values that may not be shared become an https address without a final slash, which suits the
 * address checks and is not empty. Domains, lists and booleans need another form, so they are set
 * below.
 */
const own = {
  ...Object.fromEntries(
    Object.entries(copy).map(([name, value]) => [name, shareableValues.has(name) ? value : `https://own.example/${name}`]),
  ),
  mainDomain: "own.example",
  ownDomains: ["own.example"],
  userHttps: true,
};

test.each<[string, Record<string, unknown>, string[]]>([
  ["own values", own, []],
  ["a value of the local service", { ...own, signSalt: localValues.signSalt }, ["signSalt: is the local service's"]],
  ["plain http", { ...own, userHttps: false }, ["userHttps: is the local service's"]],
  ["one local domain", { ...own, ownDomains: ["own.example", localValues.mainDomain] }, ["ownDomains: is the local service's"]],
  ["a local address", { ...own, mapAddress: `https://map.${localValues.mainDomain}/` }, ["mapAddress: is the local service's"]],
  ["the mark `local`", { ...own, local: true }, ["local: only the local service has it"]],
  [
    "no main edition",
    { ...own, appIds: { mine: localValues.appIds.quorin } },
    [expect.stringMatching(/^appIds: needs "quorin"/)],
  ],
  ["a single edition", { ...own, appIds: { quorin: localValues.appIds.quorin } }, []],
  ["own colours", { ...own, palette: { mainBrandColor: "#fc0", secondTextColor: "#202020b3" } }, []],
  [
    "invalid colours",
    { ...own, palette: { brand: "#fc0", mainBrandColor: "gold" } },
    ['palette: no colour is called "brand"', expect.stringMatching(/^palette: "mainBrandColor" is written as/)],
  ],
  ["an optional service that is left out", { ...own, songSearchAddress: "" }, []],
  ["a service that knows `once`", { ...own, once: true }, []],
  ["a misspelt name", { ...own, pictureHost: [] }, ["pictureHost: nothing is called so"]],
  ["a text instead of a boolean", { ...own, useCustomPort: "true" }, ["useCustomPort: is a string, not a boolean"]],
  ["an unknown voice engine", { ...own, voiceEngine: "web" }, ['voiceEngine: must be "own" or "agora"']],
  ["an empty salt", { ...own, signSalt: "" }, ["signSalt: is empty"]],
  ["an address instead of a domain", { ...own, mainDomain: "https://own.example" }, ["mainDomain: is written as example.org"]],
  ["an address without https", { ...own, mapAddress: "http://own.example/map" }, ["mapAddress: must begin with https://"]],
  ["a slash at the end", { ...own, imageAddress: "https://own.example/" }, ["imageAddress: must end without a slash"]],
])("the check of a deployment's values handles %s", (_, values, faults) => {
  // Compares the whole list in order, so an extra fault fails too. Unknown names come first, then
  // the faults in the order of the local values.
  expect(deploymentFaults(values, localValues)).toEqual(faults);
});

test("all values are reported if they are copied from the local service, or missing", () => {
  // Each value that may not be shared gives one fault: with 30 names, the 13 shareable ones would
  // leave 17. A shareable name that deployment.json lacks would break this count.
  expect(deploymentFaults(copy, localValues)).toHaveLength(Object.keys(copy).length - shareableValues.size);
  // A missing name is reported before any check of its format, so it counts once.
  expect(deploymentFaults({}, localValues)).toHaveLength(Object.keys(copy).length);
});
