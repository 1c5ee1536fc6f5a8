/*
 * Checks the label and the amounts that a row shows for a stored change of money, including
 * unknown kinds and odd details.
 */
import { expect, test } from "vitest";
import { readOp, statementAmountsOf, statementLabelOf } from "./billText";

/**
 * Puts the label first, then one text per amount, with a heart for sums in charm.
 */
const written = (op: string, money: number, reason: Record<string, unknown> = {}) => [
  statementLabelOf({ op: readOp(op), money, reason }).label,
  ...statementAmountsOf({ op: readOp(op), money, reason }).map(
    ({ sign, cents, inCharm }) => `${sign}${cents}${inCharm ? "♥" : ""}`,
  ),
];

// A refund normally has the sign "->", but an `_in_c` sum counts as earned and gets "+". Zero sums
// are skipped, and 99.9 is cut to 99.
test.each([
  ["return", 100, {}, ["充值", "+100♥"]],
  ["pay", 1234, {}, ["充值", "+1234"]],
  ["subsidy", 800, {}, ["首单补贴", "+800"]],
  ["income", 1234, {}, ["收入", "+1234♥"]],
  ["unheard of", 5, {}, ["", "5"]],
  ["constructor", 5, {}, ["", "5"]],
  ["consume", 5, { type: "package", _bag: 2 }, ["礼包消费", "-5"]],
  ["consume", 5, { type: "package", _bag: 0 }, ["消费", "-5"]],
  ["collect", 5, { type: "collect_in" }, ["资金归集收入", "+5♥"]],
  ["collect", 5, {}, ["资金归集支出", "-5"]],
  ["consume", 0, { _use_a: 5 }, ["消费"]],
  ["consume", 250, { _use_o: 0, _use_a: "150" }, ["消费", "-150"]],
  ["consume", 300, { _use_o: 100, _use_c_b: 200 }, ["消费", "-100", "-200♥"]],
  ["refund", 300, { _in_c: 300 }, ["退款", "+300"]],
  ["give", 99.9, {}, ["官方赠送", "+99♥"]],
])("the statement shows %s of %d with the details %o", (op, money, reason, shown) => {
  expect(written(op, money, reason)).toEqual(shown);
});
