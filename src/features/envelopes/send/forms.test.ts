/*
 * Checks how typed sums become cents, and what the two forms pay or complain about. The forms run
 * for real down to `payEnvelope`; the loaded data, the "pay" manager and the toast are replaced.
 * `outcome` reduces a submission to the purchase or the shown text, so a table row can expect
 * either.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { type Purchase, registerManager } from "../../../base/managers";
import { Toast } from "../../../kit/dialogs/Toast";
import type { Entry } from "../../../toolkit/PageStack";
import type { EnvelopeRecipient } from "../register";
import { FamilyEnvelopeForm } from "./FamilyEnvelopeForm";
import { PersonalEnvelopeForm } from "./PersonalEnvelopeForm";
import { toCents } from "./toCents";

// The family has 6 members, which is the limit for the number of shares below.
vi.mock("../envelopesApi", () => ({
  loadFamilySize: async () => 6,
  loadEnvelopeRecipient: async () => ({ name: "阿柚", icon: "" }),
}));

/**
 * Answers `false`, as for a payment that didn't go through, so `payEnvelope` returns before its
 * success toast and before `entry.close`, which the fake entry lacks.
 */
const pay = vi.fn(async () => false);
registerManager("pay", { pay });
const show = vi.spyOn(Toast, "show").mockImplementation(() => {});
beforeEach(() => void vi.clearAllMocks());

/**
 * Serves both forms: they read `targetId` but not `type`, which matters only to `PackageScreen`.
 */
const entry = { args: { type: "private", targetId: 42 }, life: new AbortController().signal } as Entry<EnvelopeRecipient>;
/** The purchase that was paid, or else the text that the user reads. */
function outcome() {
  const [[paid]] = pay.mock.calls.length ? (pay.mock.calls as unknown as [Purchase][]) : [[]];
  if (!paid) return show.mock.calls[0]?.[0];
  // `about` is left out of the comparison; the tables check the type, the money and the params.
  const { about: _, ...purchase } = paid;
  return purchase;
}

// "0.29" guards against floating point, where 0.29 * 100 falls just below 29. "1.239" shows that
// further decimals are cut off, not rounded.
test.each([
  ["05", 500],
  ["0.5", 50],
  [".5", 50],
  ["0.29", 29],
  ["1.239", 123],
  [" 5 ", 500],
  ["000", 0],
  ["", 0],
  ["1.5e3", 0],
  ["1.2.3", 0],
  ["-5", 0],
])("the typed sum %j is %i cents", (text, cents) => expect(toCents(text)).toBe(cents));

test.each([
  ["0", "5", "请输入红包总金额"],
  ["5", "", "请输入红包个数"],
  ["5", "7", "红包个数不能超过家族人数"],
  ["0.05", "6", "红包总金额太少，每人至少要有1分钱"],
  ["0.06", "6", 6],
])("an envelope for a family with %s coins in %s shares is paid, or its mistake shown", async (total, count, said) => {
  const form = new FamilyEnvelopeForm(entry);
  // Before the members are loaded, the form would refuse any positive count as too high.
  await vi.waitUntil(() => form.members.value);
  form.fill("count", "3"); // a later entry replaces an earlier one
  form.fill("total", total);
  form.fill("count", count);
  await form.submit.run();
  const params = { groupId: 42, total: 6, desc: "顺心如意，富贵在即", type: "random" };
  expect(outcome()).toEqual(typeof said === "string" ? said : { type: "group-package", money: said, params });
});

test("a person gets the sum that was chosen or typed last, only once after a double tap", async () => {
  const form = new PersonalEnvelopeForm(entry);
  for (const [typed, said] of [
    ["12.5", "红包金额只支持整数"],
    ["0", "请选择红包金额"],
    ["", "请选择红包金额"],
  ] as const) {
    // The hook clears the mocks between tests, not between rounds of this loop, and `outcome`
    // reads the first call.
    show.mockClear();
    // The typed text has to displace this preset, or "0" and "" would pay 66 coins instead of
    // failing.
    form.choose(66);
    form.setText(typed);
    await form.submit.run();
    expect(outcome()).toBe(said);
  }
  form.setText("30");
  form.choose(520);
  form.toggle();
  // The second run starts while the first is still waiting, like a double tap. 520 coins make
  // 52,000 cents.
  await Promise.all([form.submit.run(), form.submit.run()]);
  expect(pay).toHaveBeenCalledTimes(1);
  expect([form.typed, outcome()]).toEqual(["", { type: "chat-package", money: 52_000, params: { to: 42, confirm: 1 } }]);
});
