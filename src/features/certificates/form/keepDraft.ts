import { reaction } from "mobx";
import { fromJson, toObject } from "../../../base/read";
import { Session } from "../../../base/session/Session";
import type { ApplicationForm } from "./ApplicationForm";

/**
 * Keeps what was filled in over a reload, because a phone may drop the page while the user looks up his id
 * in the game. Deleted when he leaves the form.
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
