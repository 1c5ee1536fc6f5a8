/*
 * Holds the digits of the birthday and finishes the sign-up with them. The eighth digit, the
 * button and the skip all lead to `save`, which sends the whole profile, updates the session,
 * announces the completed profile and opens the interests page. Errors of `save` end in `fail`,
 * which may send the user back to the first page of the profile.
 */
import { makeAutoObservable } from "mobx";
import { eventCenter } from "../../../base/events";
import { Config } from "../../../base/phone/Config";
import { reportStatistics } from "../../../base/reports/reports";
import { isRefusal } from "../../../base/requests/XhrError";
import { DataRepository } from "../../../base/session/DataRepository";
import { Session } from "../../../base/session/Session";
import { DialogLoadingController } from "../../../kit/dialogs/DialogLoadingController";
import { showError, Toast } from "../../../kit/dialogs/Toast";
import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { type SignUpProfile, saveProfile } from "../loginApi";
import { R } from "../R";
import { birthdayOf } from "./birthdayOf";
import { pendingInterestsKey } from "./pendingInterestsKey";
import { refusedField } from "./refusedField";

const length = 8;

export class BirthModel {
  digits = "";
  readonly #loading = new DialogLoadingController();

  constructor(readonly entry: Entry<SignUpProfile>) {
    // Brings back digits from an earlier visit, which `setText` has written to `told`.
    this.digits = entry.args.told.birthday ?? "";
    makeAutoObservable(this, { entry: false }, { autoBind: true });
  }

  /** Changes the digits. The last one also submits the date. */
  setText(text: string) {
    // Submits only on the step from fewer than eight digits to eight. Changing one complete date
    // into another in a single edit sends nothing by itself.
    const wasWhole = this.digits.length === length;
    this.digits = text.replace(/\D/g, "").slice(0, length);
    this.entry.args.told.birthday = this.digits;
    if (!wasWhole && this.digits.length === length) this.done();
  }

  done() {
    const birthday = birthdayOf(this.digits);
    if (birthday) this.save(birthday).catch(this.fail);
    else Toast.show(R.string("please_input_valid_date"));
  }

  skip() {
    // Takes the same way as a typed date, so skipping also saves a birthday.
    this.save("1998-08-08").catch(this.fail);
  }

  private fail(error: unknown) {
    showError(error, R.string("server_exception"));
    // Only a refusal that concerns a field of the first page leads back there. The field is noted
    // in `told`, where that page reads it to ask for the right input.
    const field = isRefusal(error) && refusedField(error);
    if (!field) return;
    this.entry.args.told.refused = field;
    stack.popUntil("/loginProfile");
  }

  private async save(birthday: string) {
    const { args, life } = this.entry;
    Config.set(pendingInterestsKey, `${Session.uid}`); // stored before the request, because its response may get lost
    const account = await this.#loading.showWhile(R.string("login_loading"), () => saveProfile(args, birthday, life));
    await Session.setValues(account);
    if (Session.role === "REG") await DataRepository.sync(); // the response may lack some of the account's data
    eventCenter.emit("Profile.Complete");
    // With "/", "/loginProfile", "/loginProfile/gender" and "/loginProfile/birth" open, `home` is
    // 0 and the slice holds the three profile pages, which the interests page replaces. Without
    // "/", `home` is -1 and the slice holds all entries.
    const home = stack.entries.findLastIndex(({ name }) => name === "/");
    if (!life.aborted) stack.push("/intersetSet", {}, stack.entries.slice(home + 1));
    reportStatistics("reg.profile.succ");
  }
}
