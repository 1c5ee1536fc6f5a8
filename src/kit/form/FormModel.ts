import { makeAutoObservable, runInAction } from "mobx";
import { hasVisibleText } from "../../../wire/hasVisibleText";
import type { Entry } from "../../toolkit/PageStack";
import { shownErrorText } from "../dialogs/Toast";
import { AsyncAction } from "../loading/AsyncAction";
import type { FormConfig } from "./openFormScreen";
import { R } from "./R";

export class FormModel {
  text: string;
  /** Why the text could not be saved. */
  reason = "";
  readonly config: FormConfig;
  readonly #submit: AsyncAction<[text: string]>;

  constructor({ args, life, close }: Pick<Entry<Partial<FormConfig>, string>, "args" | "life" | "close">) {
    const usual = { type: "input", value: "", placeholder: "", tip: "", allowEmpty: true, keyboardType: "text" } as const;
    this.config = { title: R.string("base_please_input"), ...usual, ...args };
    this.text = this.config.value;
    this.#submit = new AsyncAction(async (text) => {
      this.#explain("");
      try {
        await args.save?.(text);
        close(text);
      } catch (error) {
        if (life.aborted) throw error; // the page has gone and can't show the reason
        this.#explain(shownErrorText(error) ?? "");
      }
    });
    makeAutoObservable(this, { config: false }, { autoBind: true });
  }

  /** Makes the field read-only, as changes during a save would be lost with the page. */
  get isSaving() {
    return this.#submit.busy;
  }

  get canSave() {
    return !this.isSaving && this.text !== this.config.value && (this.config.allowEmpty || hasVisibleText(this.text));
  }

  change(text: string) {
    this.text = text;
  }

  save() {
    this.#submit.run(this.text.trim());
  }

  /** Saves when the keyboard's Enter key is pressed: the text as it was typed, even if it is unchanged. */
  send() {
    if (this.config.allowEmpty ? this.text : hasVisibleText(this.text)) this.#submit.run(this.text);
  }

  #explain(reason: string) {
    runInAction(() => (this.reason = reason));
  }
}
