import type { SafePromise } from "../../toolkit/SafePromise";
import { eventCenter } from "../events";
import { ask } from "../requests/ask";
import { Session } from "../session/Session";

let seen: number[] = [];

const upload = (uids: number[]): SafePromise<unknown> =>
  ask("profile/uploadSeeUids", { form: { ids: JSON.stringify(uids) } }).catch(() => {});

/** Reports whose list entries the user opened. Those of a guest are sent after the login. */
export const SaveSeeUid = {
  add(uid: number) {
    if (Session.role === "GOD") return;
    if (Session.isLogined) upload([uid]);
    else seen.push(uid);
  },
};

eventCenter.addPermanentListener("event.login", () => {
  if (seen.length) upload(seen);
  seen = [];
});
