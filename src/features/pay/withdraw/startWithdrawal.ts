/*
 * Asks the user where his income should go, then hands it over to the account he works for or
 * leads him to a page for withdrawals. The bank route checks the conditions and the smallest sum
 * against the session, and loads newer data if a check fails. A check that still fails ends the
 * route with a question or a toast. The other route asks for consent and lets the dialog run the
 * request.
 */
import type { IncomeKind } from "../../../../wire/earnings";
import { getManager } from "../../../base/managers";
import { toInt } from "../../../base/read";
import { DataRepository } from "../../../base/session/DataRepository";
import { Session } from "../../../base/session/Session";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { RadioBottomSheet } from "../../../kit/dialogs/RadioBottomSheet";
import { Toast } from "../../../kit/dialogs/Toast";
import { isWebAddress } from "../../../kit/web/openWeb";
import { UrlLauncher } from "../../../link/UrlLauncher";
import { abortIfLeft } from "../../../toolkit/abortIfLeft";
import { keepUserActivation } from "../../../toolkit/keepUserActivation";
import { stack } from "../../../toolkit/stack";
import type { WithdrawalTargets } from "../balance/balanceApi";
import { R } from "./R";
import { minPayoutCents } from "./sums";
import { handOverIncome } from "./withdrawApi";

/** The conditions for a withdrawal, and the page where the user can meet each of them. */
const needs = [
  {
    has: () => Session.getInt("_idcard") >= 3,
    text: "setting_notice_withdraw_not_auth",
    open: () => getManager("settings").openIdAuth(),
  },
  {
    has: () => Session.getInt("_mobile") >= 1,
    text: "setting_notice_withdraw_not_bind",
    open: () => getManager("settings").openBindScreen(),
  },
  {
    // Both values must be high enough: a bank card without the second one still counts as not set
    // up.
    has: () => Session.getInt("_bankcard") >= 3 && Session.getInt("_alipay") >= 1,
    text: "setting_notice_withdraw_not_setup",
    open: () => stack.push("/cashBankCardSet", {}),
  },
] as const;

/** Withdraws income: to the user's own bank, or to the account that he works for. */
export async function startWithdrawal(from: IncomeKind, ways: WithdrawalTargets): Promise<void> {
  if (getManager("settings").isJuvenilesModeActive()) return Toast.show(R.string("setting_protect_mode_not_withdraw"));
  const { uid, name } = ways.parent;
  // The parent entry appears just for a positive `uid`, so a user without such an account sees one
  // choice.
  const targets = [
    { label: R.string("setting_bank_or_alipay"), key: "bank" },
    ...(uid > 0 ? [{ label: R.string("setting_collect_funds_to", name), key: "parent" }] : []),
  ];
  const target = await RadioBottomSheet.show(targets, { title: R.string("setting_where_to_withdraw") });
  if (target?.key === "parent") return handOver(from, name);
  // Without a choice from the sheet nothing happens.
  if (target) await toBank(from, ways.url);
}

/**
 * Returns the first unmet condition, so the order of `needs` decides what the user is asked to do
 * first. If the identity check and the phone number are both missing, he hears about the identity
 * check. The result is undefined once all are met.
 */
const findMissing = () => needs.find(({ has }) => !has());

async function toBank(from: IncomeKind, url: string) {
  const isCharm = from === "cash_b";
  // This is a function and not a value, because the balance has to be read again after the load.
  // With 9,999 cents it is false, with 10,000 true.
  const isEnough = () => toInt(Session.getMap("_money")[isCharm ? "money_cash_b" : "money_cash"]) >= minPayoutCents;
  // requests nothing that the phone already knows, because a browser opens the page below only directly from a tap
  if (findMissing() || !isEnough())
    await abortIfLeft(keepUserActivation(DataRepository.load("idcard", "mobile", "bankcard", "alipay", "money")));
  // Looked up anew, as the load above may have changed the result.
  const missing = findMissing();
  if (missing) {
    const agrees = await ConfirmDialog.show({ title: R.string("tips"), text: R.string(missing.text) });
    return void (agrees && missing.open());
  }
  if (!isEnough())
    return Toast.show(
      R.string(isCharm ? "setting_not_enough_charm_to_withdraw" : "setting_not_enough_to_withdraw", minPayoutCents / 100),
    );
  // Without an address from the service, the app's own page takes over and is told which income is
  // meant.
  if (!url) return void stack.push("/cashBank", { from });
  if (!isWebAddress(url)) return Toast.show(R.string("withdraw_bad_url"));
  await UrlLauncher.launch(url);
}

/**
 * The request runs as the dialog's `work`, and the toast about success depends on what the dialog
 * resolves to.
 */
async function handOver(from: IncomeKind, name: string) {
  const question = { title: R.string("tips"), text: R.string("setting_notice_collect_founds", name) };
  if (await ConfirmDialog.show({ ...question, work: () => handOverIncome(from) }))
    Toast.show(R.string("setting_operate_success"));
}
