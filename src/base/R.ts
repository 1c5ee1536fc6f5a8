import { action, observable } from "mobx";
import pictures from "./look/pictures.json";
import { arrays, strings } from "./words/texts";

type Table<Value> = Record<string, Value>;

export const SUPPORTED_LANGS = ["zh", "en"] as const;
export type Lang = (typeof SUPPORTED_LANGS)[number];
const language = observable.box<Lang>("zh");

/** Sets the language; unknown ones become Chinese. Returns whether it changed. */
export function setLang(code: string): boolean {
  const lang = SUPPORTED_LANGS.find((known) => known === code) ?? "zh";
  const changed = lang !== language.get();
  action(() => language.set(lang))();
  return changed;
}

interface Tables<S, A, P> {
  /** Chinese texts, in which `%1` is the first argument. `en` translates them to English, and may also translate base texts. */
  strings?: S;
  en?: Partial<Record<keyof S | keyof typeof strings, string>>;
  arrays?: A;
  enArrays?: Partial<A>;
  pictures?: P;
}

/** The texts and pictures of a folder together with the base ones. Unknown keys are compile errors. */
export class Resources<
  S extends Table<string> = Record<never, string>,
  A extends Table<readonly string[]> = Record<never, readonly string[]>,
  P extends Table<string> = Record<never, string>,
> {
  readonly #tables: Tables<S, A, P>;

  constructor(tables: Tables<S, A, P>) {
    this.#tables = tables;
  }

  string(key: (keyof S | keyof typeof strings) & string, ...args: (string | number)[]): string {
    const { strings: own, en } = this.#tables;
    const english = language.get() === "en" ? en?.[key] : undefined;
    const text = english ?? own?.[key] ?? strings[key as keyof typeof strings];
    if (!args.length) return text;
    // a single pass, because an argument may contain "%1" itself. Takes the longest number that has an argument
    return text.replace(/%(\d+)/g, (whole, digits: string) => {
      for (let length = digits.length; length > 0; length--) {
        const arg = args[Number(digits.slice(0, length)) - 1];
        if (arg !== undefined) return arg + digits.slice(length);
      }
      return whole;
    });
  }

  array(key: (keyof A | keyof typeof arrays) & string): readonly string[] {
    const english = language.get() === "en" ? this.#tables.enArrays?.[key] : undefined;
    return english ?? this.#tables.arrays?.[key] ?? arrays[key as keyof typeof arrays];
  }

  /** The path or URL of a named picture, for `Picture`. */
  imagePath(name: (keyof P | keyof typeof pictures) & string): string {
    return this.#tables.pictures?.[name] ?? pictures[name as keyof typeof pictures];
  }
}

export const R = new Resources({});
