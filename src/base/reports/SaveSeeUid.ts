import type { SafePromise } from "../../toolkit/SafePromise";
import { eventCenter } from "../events";
import { ask } from "../requests/ask";
import { Session } from "../session/Session";

let seen: number[] = [];

const upload = (uids: number[]): SafePromise<unknown> =>
  ask("profile/uploadSeeUids", { form: { ids: JSON.stringify(uids) } }).catch(() => {});

/** Reports the people whose entries the user opened in lists. A guest's reports are sent after his login. */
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
