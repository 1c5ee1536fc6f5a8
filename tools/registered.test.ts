/*
 * Compares names found by searching syntax trees, so no feature code runs here. The first test
 * looks up the members of interfaces inside module declarations among the arguments of
 * registration calls. The second compares the games in `roomSections` with the calls of client and
 * service.
 */
import { expect, test } from "vitest";
import { roomSections } from "../wire/roomKinds.ts";
import { type AstNode, sources, sourcesIn } from "./sources.ts";

/**
 * A quoted key or string argument has a `value`, a plain identifier only a `name`.
 */
const nameOf = (key: AstNode) => `${key.value ?? key.name}`;

/** The members of the interfaces that features extend, as "Screens /room", "RoomManager openRoom". */
const declared = sources.flatMap(({ file, pieces }) =>
  pieces
    .filter(
      ([{ type }, around]) => type === "TSInterfaceDeclaration" && around.some((piece) => piece.type === "TSModuleDeclaration"),
    )
    .flatMap(([piece]) => {
      const { id, body } = piece as AstNode & { id: AstNode; body: { body: { key: AstNode }[] } };
      return body.body.map(({ key }) => ({ file, of: nameOf(id), name: nameOf(key) }));
    }),
);

const calls = (name: string, files = sources) =>
  files.flatMap(({ pieces }) =>
    pieces.flatMap(([piece]) => {
      // A method call has a member expression as its callee, which has no `name`, so only direct
      // calls count.
      const { callee, arguments: given } = piece as AstNode & { callee?: AstNode; arguments?: AstNode[] };
      return piece.type === "CallExpression" && callee?.name === name ? [given as [AstNode, AstNode]] : [];
    }),
  );

test("each declared screen and operation is registered", () => {
  const screens = calls("registerScreen").map(([name]) => nameOf(name));
  // "room" with `openRoom` becomes "roommanager openroom", which equals "RoomManager openRoom" in
  // lower case.
  const operations = calls("registerManager").flatMap(([manager, { properties }]) =>
    (properties as { key: AstNode }[]).map(({ key }) =>
      `${nameOf(manager).replace("_", "")}manager ${nameOf(key)}`.toLowerCase(),
    ),
  );
  expect(screens.length).toBeGreaterThan(0);
  expect(operations.length).toBeGreaterThan(0);
  const lost = declared.filter(({ of, name }) =>
    of === "Screens" ? !screens.includes(name) : /.Manager$/.test(of) && !operations.includes(`${of} ${name}`.toLowerCase()),
  );
  expect(lost).toEqual([]);
});

test("client and service register each party game", () => {
  const games = Object.keys(roomSections.game).sort();
  // Duplicates stay in the sorted list, so a game registered once or three times fails.
  const registered = [...calls("registerGame"), ...calls("registerRoomGame", sourcesIn("service"))].map(([name]) => nameOf(name));
  expect(registered.sort()).toEqual([...games, ...games].sort());
});
