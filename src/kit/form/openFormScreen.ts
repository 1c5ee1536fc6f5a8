import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

export interface FormConfig {
  title: string;
  type: "input" | "textArea";
  /** The text that is in the field at first. */
  value: string;
  placeholder: string;
  /** Shown under the field. */
  tip: string;
  allowEmpty: boolean;
  maxLength?: number;
  keyboardType: "text" | "numeric" | "tel" | "email" | "url";
  /** Saves the text. The page stays open until that is done, and shows why it failed. */
  save?(text: string): Promise<unknown>;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/form": { args: Partial<FormConfig>; gives: string };
  }
}

registerScreen("/form", () => import("./FormScreen"));

/** Lets the user edit a text on a page of its own. Resolves to undefined if he goes back. */
export const openFormScreen = (config: Partial<FormConfig>) => stack.push("/form", config);
