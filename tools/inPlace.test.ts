/*
 * Searches the syntax trees of the sources for functions that await data and open something
 * afterwards without a guard such as `inPlace`. It compares positions in the text and does not
 * follow calls into other functions. Files in `exceptions` may do so, and the second expectation
 * keeps that list free of entries that no longer apply.
 */
import { expect, test } from "vitest";
import { type Piece, sources } from "./sources.ts";

/**
 * The ancestors run from the outside in, so the last function is the one that directly contains
 * the piece.
 */
const innermost = (outer: Piece[]) => outer.findLast(({ type }) => /Function/.test(type));

const opens =
  /^(stack\.(push|open|back|popUntil)|getManager\([^)]*\)\.(open|show|play|share)\w*|showMenu|openFormScreen|ConfirmDialog\.show|RadioBottomSheet\.show|displayModalBottomSheet)$/;
const holds = /^await (inPlace|during|\S+\.during|enterAccount)\(/;

const exceptions = [
  // nobody has tapped
  "app/listeners/answerMessages",
  "features/rewards/rewards",
  // it stands in another branch
  "features/gift/bag/openFromBag",
  // what happened on the service is told or taken back, so they look themselves whether their user is still there
  "features/call/openCall",
  "features/communities/adding/AddModel",
  "features/communities/family/FoundModel",
  "features/login/profile/BirthModel",
  "features/login/sheet/offerPackage",
  "features/premade/ConditionModel",
  "features/premade/startMatching",
  "features/room/page/askToFollow",
  "features/room/recruit",
];

test("what a tap asks for before it opens something is awaited in place", () => {
  const late = sources.flatMap(({ file, pieces, textOf }) => {
    // Names imported from a module whose path ends in `Api` count as requests, besides the three
    // fixed ones below.
    const apis = pieces.flatMap(([{ type, source, specifiers }]) =>
      type === "ImportDeclaration" && /Api$/.test((source as { value: string }).value)
        ? (specifiers as { local: { name: string } }[]).map(({ local }) => local.name)
        : [],
    );
    const asks = new RegExp(`\\b(${["relations", "Im", "DataRepository", ...apis].join("|")})\\b`);
    const opening = pieces.filter(([{ type, callee }]) => type === "CallExpression" && opens.test(textOf(callee as Piece)));
    return pieces.flatMap(([wait, outer]) => {
      if (!opening.length || wait.type !== "AwaitExpression" || holds.test(textOf(wait)) || !asks.test(textOf(wait))) return [];
      // `await getPet(id); stack.push(…)` in one function is reported if `getPet` comes from such
      // a module. An opening inside a nested callback belongs to another function and is not.
      const next = opening.find(([{ start }, around]) => start > wait.end && innermost(around) === innermost(outer));
      return next ? [`${file}: ${textOf(wait)} … ${textOf(next[0])}`] : [];
    });
  });
  // The dot ends the file's name, so an exception covers one file with any extension, but all
  // places in it.
  expect(late.filter((place) => !exceptions.some((name) => place.startsWith(`src/${name}.`)))).toEqual([]);
  expect(exceptions.filter((name) => !late.some((place) => place.startsWith(`src/${name}.`)))).toEqual([]);
});
