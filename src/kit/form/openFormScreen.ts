import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";

export interface FormConfig {
  title: string;
  type: "input" | "textArea";
  /** What is edited. */
  value: string;
  placeholder: string;
  /** Under the field. */
  tip: string;
  allowEmpty: boolean;
  maxLength?: number;
  keyboardType: "text" | "numeric" | "tel" | "email" | "url";
  /** What becomes of the text. The page stays until that is done, and says why it is not. */
  save?(text: string): Promise<unknown>;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/form": { args: Partial<FormConfig>; gives: string };
  }
}

registerScreen("/form", () => import("./FormScreen"));

/** Lets the user edit one text on a page of its own. Gives nothing when the user goes back. */
export const openFormScreen = (config: Partial<FormConfig>) => stack.push("/form", config);
