import { makeAutoObservable } from "mobx";
import { isVisible } from "../../../wire/isVisible";
import { R } from "../../base/R";
import type { FormConfig } from "./openFormScreen";

export class FormModel {
  text: string;
  readonly config: FormConfig;
  readonly #save: (text: string) => void;

  constructor(config: Partial<FormConfig>, save: (text: string) => void) {
    const usual = { type: "input", value: "", placeholder: "", tip: "", allowEmpty: true, keyboardType: "text" } as const;
    this.config = { title: R.string("base_please_input"), ...usual, ...config };
    this.text = this.config.value;
    this.#save = save;
    makeAutoObservable(this, { config: false }, { autoBind: true });
  }

  get canSave() {
    return this.text !== this.config.value && (this.config.allowEmpty || isVisible(this.text));
  }

  change(text: string) {
    this.text = text;
  }

  save() {
    this.#save(this.text.trim());
  }

  /** The keyboard's own key gives the text as it was typed, also an unchanged one. */
  send() {
    if (this.config.allowEmpty ? this.text : isVisible(this.text)) this.#save(this.text);
  }
}
