/*
 * Two searches through the syntax trees for places where a late response could overwrite something
 * newer. The first looks for text fields emptied after an await, the second for account data
 * stored without a second argument. Both collect the offending places and expect none.
 */
import { expect, test } from "vitest";
import { type AstNode, enclosingFunction, sources } from "./sources.ts";

test("a text field is not emptied after a response without a check, as the user may have typed on", () => {
  const late = sources.flatMap(({ file, pieces, textOf }) => {
    const waits = pieces.filter(([{ type }]) => type === "AwaitExpression");
    const isEmpty = (piece: unknown) => (piece as AstNode | undefined)?.value === "";
    return pieces.flatMap(([piece, around]) => {
      const { type, left, right, callee, arguments: given = [] } = piece as AstNode & { arguments?: AstNode[] };
      // Counts an assignment to a property of `this`, or a call of `write`, `setText` or `change`
      // with that single argument. Assignments to local variables do not count.
      const empties =
        (type === "AssignmentExpression" && isEmpty(right) && /^this\.\w/.test(textOf(left as AstNode))) ||
        (type === "CallExpression" &&
          given.length === 1 &&
          isEmpty(given[0]) &&
          /\.(write|setText|change)$/.test(textOf(callee as AstNode)));
      // The function that awaits may also lie further out, so a callback inside it that stands
      // after the await is late too.
      const isLate = waits.some(([{ end }, outer]) => end < piece.start && around.includes(enclosingFunction(outer) as AstNode));
      // An `if` must surround the statement to excuse it. An early `return` above it does not, as
      // that `if` is not among the nodes around.
      return empties && isLate && !around.some(({ type }) => type === "IfStatement") ? [`${file}: ${textOf(piece)}`] : [];
    });
  });
  expect(late).toEqual([]);
});

/** These files set the newest account data: from a login, a push, or the user's own change. */
const newest = [
  "main",
  "app/auth/PhoneBinding",
  "app/listeners/obeyCommands",
  "features/login/phone/PhoneLoginVerifyModel",
  "features/login/profile/BirthModel",
  "features/settings/phone/BindSafeMobileDialog",
  "features/settings/phone/BindScreen",
  "kit/login/finishLogin",
];

test("loaded account data is stored with the time of its request, so that it does not undo newer changes", () => {
  const undated = sources.flatMap(({ file, pieces, textOf }) =>
    pieces.flatMap(([{ type, callee, arguments: given }]) =>
      type === "CallExpression" && textOf(callee as AstNode) === "Session.setValues" && (given as AstNode[]).length < 2
        ? file
        : [],
    ),
  );
  // The dot ends the file name, so an entry excuses just that file and not others whose names
  // begin alike.
  expect(undated.filter((file) => !newest.some((name) => file.startsWith(`src/${name}.`)))).toEqual([]);
});
