import { expect, test } from "vitest";
import local from "../wire/deployment.json";
import { common, faultsOf } from "./deployment.ts";

const { local: _, ...copy } = local;
const own = {
  ...Object.fromEntries(
    Object.entries(copy).map(([name, value]) => [name, common.has(name) ? value : `https://own.example/${name}`]),
  ),
  mainDomain: "own.example",
  ownDomains: ["own.example"],
  userHttps: true,
};

test.each<[string, Record<string, unknown>, string[]]>([
  ["own values", own, []],
  ["a value of the local service", { ...own, signSalt: local.signSalt }, ["signSalt: is the local service's"]],
  ["plain http", { ...own, userHttps: false }, ["userHttps: is the local service's"]],
  ["its domain among others", { ...own, ownDomains: ["own.example", local.mainDomain] }, ["ownDomains: is the local service's"]],
  ["an address on it", { ...own, mapAddress: `https://map.${local.mainDomain}/` }, ["mapAddress: is the local service's"]],
  ["its mark", { ...own, local: true }, ["local: only the local service has it"]],
  ["ids by another name", { ...own, appIds: { mine: local.appIds.quorin } }, [expect.stringMatching(/^appIds: needs "quorin"/)]],
  ["a single edition", { ...own, appIds: { quorin: local.appIds.quorin } }, []],
  ["own colours", { ...own, palette: { mainBrandColor: "#fc0", secondTextColor: "#202020b3" } }, []],
  [
    "colours that nothing can read",
    { ...own, palette: { brand: "#fc0", mainBrandColor: "gold" } },
    ['palette: no colour is called "brand"', expect.stringMatching(/^palette: "mainBrandColor" is written as/)],
  ],
  ["a service that it leaves out", { ...own, songSearchAddress: "" }, []],
  ["a service that does nothing twice", { ...own, once: true }, []],
  ["a misspelt name", { ...own, pictureHost: [] }, ["pictureHost: nothing is called so"]],
  ["a text in place of true", { ...own, useCustomPort: "true" }, ["useCustomPort: is a string, not a boolean"]],
  ["an empty salt", { ...own, signSalt: "" }, ["signSalt: is empty"]],
  ["an address for a domain", { ...own, mainDomain: "https://own.example" }, ["mainDomain: is written as example.org"]],
  ["an open address", { ...own, mapAddress: "http://own.example/map" }, ["mapAddress: must begin with https://"]],
  ["a slash too many", { ...own, imageAddress: "https://own.example/" }, ["imageAddress: must end without a slash"]],
])("a build for a real service is told of %s", (_, values, faults) => {
  expect(faultsOf(values, local)).toEqual(faults);
});

test("all values of a mere copy are named, and all that a file lacks", () => {
  expect(faultsOf(copy, local)).toHaveLength(Object.keys(copy).length - common.size);
  expect(faultsOf({}, local)).toHaveLength(Object.keys(copy).length);
});
