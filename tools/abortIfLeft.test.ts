/*
 * Searches the syntax trees of the sources for requests after which something opens although the
 * user may have moved on meanwhile. Functions are first sorted by name, file by file, into those
 * that open something and those that wait for a request. The search then pairs a wait with the
 * first opening that follows it. Files with a known reason are excepted, and an exception that has
 * become needless fails the test too. A second test looks for bare comparisons with `stack.top`
 * outside the toolkit.
 */
import { expect, test } from "vitest";
import { type AstNode, enclosingFunction, isFunction, sources } from "./sources.ts";

type Call = AstNode & { callee: AstNode };

const isCall = (piece: unknown): piece is Call => (piece as AstNode).type === "CallExpression";

/**
 * Tested against the whole text of a callee, without the arguments of the call. `stack.push` and
 * `this.openGift` match, but a bare `open` does not, as a capital letter must follow it.
 */
const opens =
  /^(stack\.(push|open|back|popUntil)|getManager\([^)]*\)\.(show|play|share)\w*|\S+\.open[A-Z]\w*|showMenu|(open|display)[A-Z]\w*|ConfirmDialog\.show|RadioBottomSheet\.show)$/;
/**
 * The `await` is optional because this is tested on whole await expressions and also on what
 * stands before a `.then`.
 */
const holds = /^(await )?(abortIfLeft|showWhile|\S+\.showWhile|switchAccount)\(/;

/**
 * Paths below `src`, without extension. A dot is added before they are compared, so that
 * `features/pay/pay` does not also excuse `features/pay/payWithApp`.
 */
const exceptions = [
  // exempt because no tap starts them
  "app/listeners/handleNewMessage",
  "features/duel/GameController",
  "features/orders/detail/DetailModel",
  "features/rewards/rewards",
  "kit/terms/LicenseDialog",
  "main",
  // exempt because the request and the opening are in different branches
  "features/gift/bag/openBoxesFromBag",
  // exempt because they report or undo the result in any case, and check themselves whether the user is still on the page
  "features/call/openCall",
  "features/communities/adding/AddFriendsModel",
  "features/communities/family/CreateFamilyModel",
  "features/login/profile/BirthModel",
  "features/login/sheet/offerWelcomeGifts",
  "features/premade/MatchingModel",
  "features/room/page/askToFollow",
  "features/room/recruit",
  // exempt because a panel covers the screen during the request
  "features/pay/closeEarlierPayments",
  "features/pay/pay",
  "features/pay/payWithApp",
  "features/settings/phone/BindSafeMobileDialog",
];

/** The syntax nodes of each function in a file, by its name, without those of nested functions. */
function functionsOf(pieces: [AstNode, AstNode[]][]) {
  const functions = new Map<string, AstNode[]>();
  for (const [made, around] of pieces) {
    const { key, id } = (around.at(-1) ?? made) as { key?: { name: string }; id?: { name: string } };
    // The function's own name comes first. Methods and arrow functions have none, so the node
    // around them gives it, as the key of a method or the variable in `const load = () => …`.
    // Callbacks without any name are skipped.
    const name = (made.id as typeof id)?.name ?? key?.name ?? id?.name;
    if (!isFunction(made) || !name) continue;
    const own = pieces.filter(([, outer]) => enclosingFunction(outer) === made).map(([piece]) => piece);
    // Functions of the same name, such as methods of two classes in one file, share an entry: what
    // one of them does counts for both.
    functions.set(name, [...(functions.get(name) ?? []), ...own]);
  }
  return functions;
}

/** The names of the functions for which `does` is true, directly or through another function of the same file. */
function namesOf(functions: Map<string, AstNode[]>, does: (piece: AstNode, known: Set<string>) => boolean) {
  const known = new Set<string>();
  // Repeats until a round adds no name. If `a` calls `b` and `b` calls `stack.push`, with `a`
  // first in the file, round one adds `b`, round two adds `a`, and round three adds nothing and
  // ends the loop. Functions that call each other cannot keep it going, as names are never
  // removed.
  for (let before = -1; before < known.size; ) {
    before = known.size;
    for (const [name, own] of functions) if (own.some((piece) => does(piece, known))) known.add(name);
  }
  return known;
}

test("a request between a tap and the page that it opens is awaited with `abortIfLeft`", () => {
  const late = sources.flatMap(({ file, pieces, textOf }) => {
    const apis = pieces.flatMap(([{ type, source, specifiers }]) =>
      type === "ImportDeclaration" && /Api$/.test((source as { value: string }).value)
        ? (specifiers as { local: { name: string }; importKind?: string }[]).flatMap(({ local, importKind }) =>
            importKind === "type" ? [] : local.name,
          )
        : [],
    );
    const asks = new RegExp(`\\b(${["userRelations", "Im", "DataRepository", ...apis].join("|")})\\b|\\bimport\\(`);
    // `load`, `this.load` and `this.#load` all give `load`. A callee such as `other.load` gives an
    // empty name, which `functionsOf` never stores.
    const isOwn = (call: unknown, known: Set<string>) =>
      isCall(call) && known.has(/^(?:this\.#?)?(\w+)$/.exec(textOf(call.callee))?.[1] ?? "");
    const isOpening = (piece: AstNode, known: Set<string>) =>
      isCall(piece) && (opens.test(textOf(piece.callee)) || isOwn(piece, known));
    const isWaiting = (piece: AstNode, known: Set<string>) =>
      piece.type === "AwaitExpression" &&
      !holds.test(textOf(piece)) &&
      (asks.test(textOf(piece)) || isOwn(piece.argument, known));

    const functions = functionsOf(pieces);
    const [openers, askers] = [namesOf(functions, isOpening), namesOf(functions, isWaiting)];
    const opening = pieces.filter(([piece]) => isOpening(piece, openers));
    return pieces.flatMap(([wait, outer]) => {
      const { object, property } = (isCall(wait) ? wait.callee : {}) as { object?: AstNode; property?: { name: string } };
      const isThen = object && property?.name === "then" && asks.test(textOf(object)) && !holds.test(textOf(object));
      // After an await, an opening counts if it stands later in the same function, even in another
      // branch. Callbacks of `then` are functions of their own, so there the opening must lie
      // inside the `then` call, behind the object that makes the request.
      const next = isWaiting(wait, askers)
        ? opening.find(([{ start }, around]) => start > wait.end && enclosingFunction(around) === enclosingFunction(outer))
        : isThen && opening.find(([{ start }, around]) => start > object.end && around.includes(wait));
      return next ? [`${file}: ${textOf(wait)} … ${textOf(next[0])}`] : [];
    });
  });
  expect(late.filter((place) => !exceptions.some((name) => place.startsWith(`src/${name}.`)))).toEqual([]);
  // Needs the full list, before the exceptions are taken out of it, to see which of them still
  // match something.
  const unneeded = exceptions.filter((name) => !late.some((place) => place.startsWith(`src/${name}.`)));
  expect(unneeded, "Remove these files from `exceptions`: nothing in them needs an exception any longer.").toEqual([]);
});

test("code checks with `watchIfUserStays` whether the user has moved on, as the page alone does not tell his taps", () => {
  const compared = sources.flatMap(({ file, pieces, textOf }) =>
    pieces.flatMap(([piece]) => (piece.type === "BinaryExpression" ? `${file}: ${textOf(piece)}` : [])),
  );
  // Either order matches, but the other side must be a single word: `top !== stack.top` is found,
  // `this.page === stack.top` is not.
  const isPageAlone = /^src\/(?!toolkit).*: (\w+ [!=]== (\w+\.)*stack\.top|(\w+\.)*stack\.top [!=]== \w+)$/;
  expect(compared.filter((text) => isPageAlone.test(text) && !/\bentry\b/.test(text))).toEqual([
    "src/kit/dialogs/DropDownAlert.tsx: top !== stack.top", // a banner covers nothing that can be tapped
  ]);
});
