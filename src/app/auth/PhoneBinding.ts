/*
 * Binds a number in two stages. The constructor asks the operator's plugin at once whether it can
 * serve this phone, and either makes bind usable or hands over to another way. A later tap runs
 * bind, which fetches a token, sends it to the service and stores the returned account in the
 * session.
 */
import { Session } from "../../base/session/Session";
import { DialogLoadingController } from "../../kit/dialogs/DialogLoadingController";
import { showError, Toast } from "../../kit/dialogs/Toast";
import { PhoneAuth } from "../../link/PhoneAuth";
import { readMobileOperatorLogin } from "../../link/readMobileOperatorLogin";
import type { SafePromise } from "../../toolkit/SafePromise";
import { sleep } from "../../toolkit/timers";
import { bindPhone } from "./authApi";
import { R } from "./R";

interface OtherWays {
  /** Called if the operator knows this phone but does not confirm its number. */
  toIdentity(): void;
  /** Called if the operator cannot be asked, so that the user must type his number. */
  toNumber(): void;
}

/** Binds this phone's own number after one tap on the operator's page. */
export class PhoneBinding {
  readonly #life: AbortSignal;
  readonly #waiting = new DialogLoadingController();
  /**
   * Set before preLogin, so a slow or failed preLogin does not keep bind from working.
   */
  #ready = false;

  constructor(life: AbortSignal, others: OtherWays) {
    this.#life = life;
    life.addEventListener("abort", this.#waiting.close);
    this.#start(others);
  }

  /**
   * The constructor does not wait for this; a failure in the race is caught inside.
   */
  #start(others: OtherWays): SafePromise;
  async #start({ toIdentity, toNumber }: OtherWays) {
    const waiting = new DialogLoadingController();
    waiting.show({ barrierDismissible: true });
    const timeout = sleep(5000, this.#life);
    const prepare = async () => {
      // Three outcomes: true makes bind usable, a failed call becomes "nobody" and leads to
      // toNumber, and any other answer leads to toIdentity. Once the life has ended, neither way
      // is taken.
      const answer = await PhoneAuth.init().catch(() => "nobody");
      this.#ready = answer === true;
      if (this.#ready) await PhoneAuth.preLogin(5);
      else if (this.#life.aborted) return;
      else if (answer === "nobody") toNumber();
      else toIdentity();
    };
    // The race only limits how long the indicator shows. An init that answers after 5 seconds
    // still sets the flag or calls one of the other ways.
    await Promise.race([timeout, prepare()]).catch(() => {});
    waiting.close();
  }

  bind = async () => {
    if (!this.#ready) return;
    this.#waiting.show({ barrierDismissible: true });
    const answer = await PhoneAuth.getLoginToken().catch(() => undefined);
    this.#waiting.close();
    // A choice other than "token" ends without a message; only an answer without any choice gets
    // the toast.
    const { choice, token } = readMobileOperatorLogin(answer);
    if (choice === "token") await this.#send(token);
    else if (!choice) Toast.show(R.string("bind_failed_try_later"));
  };

  async #send(token: string) {
    try {
      const account = await this.#waiting.showWhile("", () => bindPhone(token));
      // Awaited before the success toast, so a failure to store the account is shown as a failed
      // binding.
      await Session.setValues(account);
      Toast.show(R.string("common_bind_succ"));
    } catch (error) {
      showError(error, R.string("commom_bind_failed"));
    }
  }
}
