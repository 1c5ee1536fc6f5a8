/*
 * Lets a user see the state of his closing request and its obstacles, file one with an SMS code
 * for his bound number, and later confirm or withdraw it.
 */
import { api, ReplyWithExtras } from "../../server/api";
import { Refusal } from "../../world/Refusal";
import { redeemSmsCode } from "../../world/sentSms";
import { askToClose, closingOf, decideClosing, obstaclesOf } from "./closing";

api(
  "account/cancelstatus",
  ({ me }) => new ReplyWithExtras({ status: closingOf(me), obstacles: obstaclesOf(me) }, { phone: me.mobile }),
);

api("account/cancel", ({ me, form: { mobile, code }, device }) => {
  if (!mobile || mobile !== me.mobile) throw new Refusal("请填写当前账号绑定的手机号");
  redeemSmsCode({ mobile, code, type: "login" }, { me, device });
  askToClose(me);
});

// Every `op` other than "confirm" withdraws the request.
api("account/cancelconfirm", ({ me, form: { op } }) => decideClosing(me, op === "confirm"));
