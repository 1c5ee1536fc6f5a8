import { toText } from "../../base/read";
import { Session } from "../../base/session/Session";
import { DialogLoadingController } from "../../kit/dialogs/DialogLoadingController";
import { showError, Toast } from "../../kit/dialogs/Toast";
import { PhoneAuth } from "../../link/PhoneAuth";
import { sleep } from "../../toolkit/timers";
import { bindPhone } from "./authApi";
import { R } from "./R";

const granted = ["8000", "6668"];
/** The user changed his mind, or the operator did not answer him. */
const silent = ["-72932", "6669", "-72931", "200020", "6667"];

/** Binds this phone's own number, after one tap on the operator's page. */
export class PhoneBinding {
  readonly #life: AbortSignal;
  readonly #waiting = new DialogLoadingController();
  #ready = false;

  /** `giveUp`: this phone cannot do it. */
  constructor(life: AbortSignal, giveUp: () => void) {
    this.#life = life;
    life.addEventListener("abort", this.#waiting.close);
    this.#start(giveUp);
  }

  async #start(giveUp: () => void) {
    const waiting = new DialogLoadingController();
    waiting.show({ barrierDismissible: true });
    const longest = sleep(5000, this.#life);
    const prepare = async () => {
      this.#ready = await PhoneAuth.init();
      if (this.#ready) await PhoneAuth.preLogin(5);
      else if (!this.#life.aborted) giveUp();
    };
    await Promise.race([longest, prepare()]).catch(() => {});
    waiting.close();
  }

  bind = async () => {
    if (!this.#ready) return;
    this.#waiting.show({ barrierDismissible: true });
    const answer = await PhoneAuth.getLoginToken().catch(() => undefined);
    this.#waiting.close();
    const code = toText(answer?.code ?? answer?.resultCode);
    if (granted.includes(code)) await this.#send(toText(answer?.token));
    else if (!silent.includes(code)) Toast.show(R.string("bind_failed_try_later"));
  };

  async #send(token: string) {
    try {
      const account = await this.#waiting.during("", () => bindPhone(token));
      await Session.setValues(account);
      Toast.show(R.string("common_bind_succ"));
    } catch (error) {
      showError(error instanceof Error && !error.message ? R.string("commom_bind_failed") : error);
    }
  }
}
