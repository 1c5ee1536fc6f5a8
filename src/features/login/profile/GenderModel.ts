/*
 * Keeps the chosen gender and hands it on, with the rest of the profile, to the birthday page.
 * `select` also writes it to `told`, from which the constructor restores it on a later visit.
 */
import { makeAutoObservable } from "mobx";
import { Toast } from "../../../kit/dialogs/Toast";
import { stack } from "../../../toolkit/stack";
import type { SignUpProfile } from "../loginApi";
import { R } from "../R";

export class GenderModel {
  sex: SignUpProfile["sex"] | undefined;

  constructor(readonly profile: Omit<SignUpProfile, "sex">) {
    this.sex = profile.told.sex;
    makeAutoObservable(this, { profile: false }, { autoBind: true });
  }

  select(sex: SignUpProfile["sex"]) {
    this.sex = sex;
    this.profile.told.sex = sex;
  }

  next() {
    if (!this.sex) return Toast.show(R.string("please_select_your_gender"));
    stack.push("/loginProfile/birth", { ...this.profile, sex: this.sex });
  }
}
