/*
 * Checks how classes treat observable state, from their syntax alone. `classes` gathers each class
 * declaration once, with its members, all nodes inside and whether it calls `makeObservable` or
 * `makeAutoObservable`. The first test looks at the members of classes in `…Model.ts` files, the
 * second at assignments in observable classes of any file.
 */
import { expect, test } from "vitest";
import { type AstNode, astNodesIn, enclosingFunction, isFunction, sources } from "./sources.ts";

const classes = sources.flatMap(({ file, pieces, textOf }) =>
  pieces.flatMap(([one]) => {
    if (one.type !== "ClassDeclaration") return [];
    const inside = [...astNodesIn(one)];
    const isObservable = inside.some(([{ callee }]) =>
      /^make(Auto)?Observable$/.test(`${(callee as AstNode | undefined)?.name}`),
    );
    return [{ file, textOf, members: (one.body as { body: AstNode[] }).body, inside, isObservable }];
  }),
);

test("a model with changing state is observable", () => {
  const models = classes.filter(({ file }) => file.endsWith("Model.ts"));
  expect(models.length).toBeGreaterThan(0);
  // State is a public field that can be assigned again: `readonly id`, `#timer` and `open = () =>
  // …` do not count.
  const isState = ({ type, readonly, key, value }: AstNode) =>
    type === "PropertyDefinition" && !readonly && (key as AstNode).type !== "PrivateIdentifier" && !isFunction(value as AstNode);
  const silent = models.filter(({ members, isObservable }) => !isObservable && members.some(isState));
  expect(silent.map(({ file }) => file)).toEqual([]);
});

test("a model changes its state after an `await` only in an action", () => {
  const late = classes.flatMap(({ file, textOf, inside, isObservable }) =>
    inside.flatMap(([change, outer]) => {
      const { object, property } = (change.left ?? change.argument ?? {}) as { object?: AstNode; property?: AstNode };
      // Matches `this.count = 1` and `this.count++`, but not `this.seat.name = "a"`, where the
      // object is `this.seat`.
      const isOwn = /^(Assignment|Update)/.test(change.type) && object?.type === "ThisExpression";
      if (!isObservable || !isOwn || property?.type === "PrivateIdentifier") return [];
      // The `await` must stand earlier in the text and in the same function. After `await load()`,
      // a change within `runInAction(() => { … })` passes, since the arrow function encloses it.
      const waits = ([{ type, end }, by]: [AstNode, AstNode[]]) =>
        type === "AwaitExpression" && end < change.end && enclosingFunction(by) === enclosingFunction(outer);
      return inside.some(waits) ? [`${file}: ${textOf(change)}`] : [];
    }),
  );
  expect(late).toEqual([]);
});
