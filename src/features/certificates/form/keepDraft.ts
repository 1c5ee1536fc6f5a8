import { reaction } from "mobx";
import { fromJson, toObject } from "../../../base/read";
import { Session } from "../../../base/session/Session";
import type { ApplicationForm } from "./ApplicationForm";

/**
 * What was filled in is there again after a reload: a phone ends pages in the background,
 * and the user goes to his game to look up its ID. Whoever leaves the form gives it up.
 */
export function keepDraft(form: ApplicationForm, life: AbortSignal) {
  const key = `certificate.${Session.uid}.${form.item.cid}`;
  form.change(toObject(fromJson(sessionStorage.getItem(key) ?? "{}")));
  const draft = () => {
    const { cover, description, gameId, level } = form.values;
    return JSON.stringify({ description, gameId, level, ...(!form.noCover && { cover }) });
  };
  reaction(draft, (text) => sessionStorage.setItem(key, text), { signal: life });
  life.addEventListener("abort", () => sessionStorage.removeItem(key), { once: true });
}
