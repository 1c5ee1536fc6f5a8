import { action, observable } from "mobx";
import { observer } from "mobx-react-lite";
import { eventCenter } from "../../base/events";
import { getManager } from "../../base/managers";
import { Session } from "../../base/session/Session";
import { Button } from "../../kit/controls/Button";
import { Picture } from "../../kit/pictures/Picture";
import { overlays } from "../../toolkit/overlays";
import type { SafePromise } from "../../toolkit/SafePromise";
import { R } from "../R";
import css from "./BioBlock.module.css";

/** Aborted when the lock that is shown now closes. */
let current: AbortController | undefined;
const refused = observable.box(false);

async function verify(life: AbortSignal, onSuccess: () => void) {
  action(() => refused.set(false))();
  const settings = getManager("settings");
  const passed = await Promise.resolve(settings.canUseBioLogin())
    .then((able) => able && settings.authBio())
    .catch(() => false);
  if (life.aborted) return;
  if (!passed) return action(() => refused.set(true))();
  BioBlock.hide();
  onSuccess();
}

/** Replaces the lock by the login. Logs out first, so that nobody else can see the account's pages. */
function loginAgain() {
  Session.logout();
  getManager("login").show({ isBarrierDismissible: false });
}

/** Covers the whole app until the user is identified by fingerprint or face. Stays closed after a failed check. */
export const BioBlock = {
  get isShown() {
    return current !== undefined;
  },

  show(onSuccess = () => {}) {
    BioBlock.hide();
    current = new AbortController();
    const life = current.signal;
    const retry = (): SafePromise => verify(life, onSuccess);
    overlays.show("lock", <Lock onRetry={retry} />, life);
    eventCenter.addListener("event.logout", BioBlock.hide, life);
    retry();
  },

  hide() {
    current?.abort();
    current = undefined;
  },
};

const Lock = observer(function Lock({ onRetry }: { onRetry(): void }) {
  return (
    <div className={css.lock} role="dialog" aria-modal="true" aria-label={R.string("lock_title")}>
      <div className={css.sign}>
        <Picture src={R.imagePath("lock.svg")} width={40} />
        {R.string("lock_text")}
      </div>
      <div className={css.ways} hidden={!refused.get()}>
        <Button size="large" onTap={onRetry}>
          {R.string("retry")}
        </Button>
        <Button size="large" kind="plain" onTap={loginAgain}>
          {R.string("login_again")}
        </Button>
      </div>
    </div>
  );
});
