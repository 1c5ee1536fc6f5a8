/*
 * Finds from syntax alone which views receive observable objects, and checks that they observe,
 * change and request nothing in a wrong way. `observable` collects the classes, `knownIn`
 * translates them into the names each file uses, `liveOf` picks the props with such types, and
 * `views` puts this together for each function that draws JSX from destructured props. The first
 * two tests read `views`; the last two search the sources themselves, for imports from `…Api`
 * modules and for texts that depend on time.
 */
import { join } from "node:path/posix";
import { expect, test } from "vitest";
import { type AstNode, astNodesIn, isFunction, sources } from "./sources.ts";

const nameOf = (piece: unknown) => (piece as AstNode | undefined)?.name as string | undefined;

/** The observable classes with their paths, as "src/link/MicrophoneGate MicrophoneGate": names may repeat. */
const observable = new Set(
  sources.flatMap(({ file, pieces }) =>
    pieces
      .filter(([{ type, callee }]) => type === "CallExpression" && /^make(Auto)?Observable$/.test(nameOf(callee) ?? ""))
      .map(
        ([, around]) =>
          `${file.replace(/\.tsx?$/, "")} ${nameOf(around.findLast(({ type }) => type === "ClassDeclaration")?.id)}`,
      ),
  ),
);

/** The names of observable classes in a file: its own, and the imported ones. */
const knownIn = ({ file, pieces }: (typeof sources)[number]) =>
  new Set(
    pieces.flatMap(([{ type, id, source, specifiers }]) => {
      if (type === "ClassDeclaration") return observable.has(`${file.replace(/\.tsx?$/, "")} ${nameOf(id)}`) ? [nameOf(id)] : [];
      if (type !== "ImportDeclaration") return [];
      // In `src/a/View.tsx`, the import "../b/Gate" becomes "src/b/Gate": the added ".." only
      // removes the file's own name. The keys of `observable` have no extension, so a path matches
      // only without one.
      const from = join(file, "..", (source as { value: string }).value);
      // `import { Gate as G }` is looked up as `Gate` but returned as `G`, the name that types in
      // this file use.
      return (specifiers as { imported?: AstNode; local: AstNode }[])
        .filter(({ imported }) => observable.has(`${from} ${nameOf(imported)}`))
        .map(({ local }) => nameOf(local));
    }),
  );

type Prop = AstNode & { key: AstNode };

/** The observable props of a view, under the names that it uses for them. */
function liveOf({ properties }: { properties: AstNode[] }, props: Prop[], known: Set<unknown>) {
  // A prop called `model` counts whatever its type is. Others count if a known class occurs
  // anywhere in the type, as in `gates: Gate[]`.
  const live = props.filter(
    (prop) =>
      prop.type === "TSPropertySignature" &&
      (nameOf(prop.key) === "model" ||
        [...astNodesIn(prop)].some(([{ type, typeName }]) => type === "TSTypeReference" && known.has(nameOf(typeName)))),
  );
  // For `{ gate: g }` this returns the node of `g`, because the body reads that name. For `{
  // model: { open } }` it returns the inner pattern.
  return properties.flatMap(({ key, value }) =>
    live.some((prop) => nameOf(prop.key) === nameOf(key)) ? [value as AstNode] : [],
  );
}

const views = sources.flatMap((source) => {
  const { file, pieces, textOf } = source;
  const known = knownIn(source);
  // Follows only a type written in place or an interface of the same file. With any other type, a
  // view counts as having no observable props.
  const propsOf = (type: AstNode): Prop[] => {
    if (type.type === "TSTypeLiteral") return type.members as Prop[];
    const own = pieces.find(
      ([piece]) => piece.type === "TSInterfaceDeclaration" && nameOf(piece.id) === nameOf(type.typeName),
    )?.[0];
    return own ? (own.body as { body: Prop[] }).body : [];
  };
  return pieces.flatMap(([view, around]) => {
    const { params, body } = view as AstNode & { params?: AstNode[]; body?: AstNode };
    const [given] = params ?? [];
    const type = (given?.typeAnnotation as AstNode | undefined)?.typeAnnotation as AstNode | undefined;
    if (!isFunction(view) || !body || given?.type !== "ObjectPattern" || !type) return [];
    const inside = [...astNodesIn(body)];
    // Keeps what runs directly while the view renders. Code in nested functions is left out, so a
    // click handler does not count, nor does a callback of `map`.
    const drawn = inside.filter(([, outer]) => !outer.some(isFunction)).map(([piece]) => piece);
    if (!drawn.some((piece) => /^JSX/.test(piece.type))) return [];
    // The last ancestor is the direct parent, so the function itself must be the argument of
    // `observer(…)`.
    const isObserver = nameOf(around.at(-1)?.callee) === "observer";
    const live = liveOf(given as never, propsOf(type), known);
    return [{ name: `${file}: ${textOf(view).slice(0, 90)}`, isObserver, live, drawn, inside: inside.map(([piece]) => piece) }];
  });
});

/** These views only read values that never change. */
const still = /^src\/(toolkit\/Sheet|features\/room\/chat\/lines\/MessageItem)\.tsx/;

test("each view that reads observable values is an observer", () => {
  expect(views.filter(({ live }) => live.length).length).toBeGreaterThan(0);
  // Reading means taking a prop apart in the parameters, `gate.open` (where `gate` is the
  // `object`) or `const { open } = gate` (where it is the `init`). A view that merely hands the
  // prop on to another one passes.
  const blind = views.filter(
    ({ name, isObserver, live, drawn }) =>
      !(isObserver || still.test(name)) &&
      live.some(
        (prop) =>
          prop.type === "ObjectPattern" ||
          drawn.some(({ object, init }) => [object, init].some((read) => read && nameOf(read) === nameOf(prop))),
      ),
  );
  expect(blind.map(({ name }) => name)).toEqual([]);
});

test("no view changes the state of its model directly", () => {
  // Goes inward through the target: `model.seat.name` leads to `model.seat` and then to `model`. A
  // bare variable has no `object`, so assigning to it is no change of the model.
  const isOf = (target: unknown, live: AstNode[]): boolean => {
    const { object } = (target ?? {}) as AstNode;
    return !!object && (live.some((prop) => prop.name && prop.name === nameOf(object)) || isOf(object, live));
  };
  // Searches `inside` instead of `drawn`, so that changes in event handlers are found, too.
  const busy = views.filter(({ live, inside }) =>
    inside.some(({ type, left, argument }) => /^(Assignment|Update)Expression$/.test(type) && isOf(left ?? argument, live)),
  );
  expect(busy.map(({ name }) => name)).toEqual([]);
});

test("no view sends requests itself", () => {
  const busy = sources.flatMap(({ file, pieces, textOf }) => {
    const asked = pieces.flatMap(([{ type, source, importKind, specifiers }]) =>
      type === "ImportDeclaration" && importKind !== "type" && /Api$/.test((source as { value: string }).value)
        ? (specifiers as AstNode[]).flatMap(({ importKind, local }) => (importKind === "type" ? [] : [nameOf(local)]))
        : [],
    );
    if (!asked.length) return [];
    return pieces.flatMap(([view, around]) => {
      const name = nameOf(view.id) ?? nameOf(around.at(-1)?.id) ?? "";
      if (!isFunction(view) || around.some(isFunction) || !/^[A-Z]/.test(name)) return [];
      const inside = [...astNodesIn(view)].map(([piece]) => piece);
      // Any mention counts, not just a call, so handing a request function on as a value is
      // reported as well.
      const asks = inside.filter(({ type, name }) => type === "Identifier" && asked.includes(name as string));
      return asks.length && inside.some(({ type }) => /^JSX/.test(type))
        ? [`${file}: ${textOf(view).slice(0, 60)} ${asks.map(nameOf)}`]
        : [];
    });
  });
  expect(busy).toEqual([]);
});

test('texts that change with time, like "3分钟前", are rendered by observers', () => {
  const calls = sources.flatMap(({ file, pieces, textOf }) =>
    pieces.flatMap(([call, around]) =>
      call.type === "CallExpression" ? [{ file, name: nameOf(call.callee), around, text: textOf(call) }] : [],
    ),
  );
  /** The functions that return a text which changes with time, and all that call them. */
  const aging = new Set(["computedByTime"]);
  const said = () => calls.filter(({ name }) => name && aging.has(name));
  // Repeats until a round adds no name. If `a` calls `computedByTime` and `b` calls `a`, the first
  // round adds `a`, the second `b`, and the third ends the loop, in whatever order the files come.
  for (let known = 0; known < aging.size; ) {
    known = aging.size;
    for (const { file, around } of said()) {
      const outer = around.find(({ type }) => /^(Class|Function)Declaration$|^VariableDeclarator$/.test(type));
      // Methods of classes are not followed. A call outside any declaration adds a name that is
      // already in the set, which changes nothing.
      if (file.endsWith(".ts") && outer?.type !== "ClassDeclaration") aging.add(nameOf(outer?.id) ?? "computedByTime");
    }
  }
  const drawn = said().filter(({ file }) => file.endsWith(".tsx"));
  expect(drawn.length).toBeGreaterThan(0);
  // An `observer(…)` at any level around the call is enough.
  const still = drawn.filter(({ around }) => !around.some(({ callee }) => nameOf(callee) === "observer"));
  expect(still.map(({ file, text }) => `${file}: ${text}`)).toEqual([]);
});
