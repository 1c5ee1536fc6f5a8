import { makeAutoObservable, runInAction } from "mobx";
import { clock } from "../../base/clock";
import { DialogLoadingController } from "../dialogs/DialogLoadingController";
import { Countdown } from "./Countdown";
import { R } from "./R";
import { type SmsCodePurpose, sendVerifyCode } from "./smsApi";

/** Seconds until another code can be requested. */
const pause = 60;

/** A code sent by text message, with the countdown until the user can request another. */
export class SmsCode {
  /** Token of the last code that was sent. Empty before the first one. */
  token = "";
  readonly countdown: Countdown;
  readonly #loading = new DialogLoadingController();

  constructor(
    readonly use: SmsCodePurpose,
    readonly life: AbortSignal,
  ) {
    this.countdown = new Countdown(life);
    makeAutoObservable(this, { use: false, life: false, countdown: false }, { autoBind: true });
  }

  async send(mobile: string, waiting = R.string("sms_asking")) {
    const token = await this.#loading.showWhile(waiting, () => sendVerifyCode(mobile, this.use, this.life));
    if (!token) throw new Error(R.string("sms_later"));
    runInAction(() => (this.token = token));
    this.countdown.start(pause);
  }

  /** Continues with a code that was sent earlier. `at`: when, in milliseconds by the service's clock. */
  resume(token: string, at: number) {
    this.token = token;
    const left = pause - Math.floor((clock.now - at) / 1000);
    if (left > 0) this.countdown.start(Math.min(left, pause));
  }
}
