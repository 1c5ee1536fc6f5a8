/*
 * Shows the form for applying to count as famous, with the staff's response. `open` makes the
 * model, and `View` leaves the content to `QueryView`, which renders it from the loaded value. The
 * text field writes into the model's `request`, which the button at the bottom then submits.
 */
import { observer } from "mobx-react-lite";
import { countCharacters } from "../../../../wire/truncateText";
import { Util } from "../../../base/phone/Util";
import { useTextField } from "../../../kit/form/useTextField";
import { QueryView } from "../../../kit/loading/QueryView";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { BottomButton } from "../../../kit/page/BottomButton";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import { FameApplicationModel } from "./FameApplicationModel";
import { R } from "./R";
import css from "./UserHotScreen.module.css";

export const open = (entry: Entry) => new FameApplicationModel(entry);

/**
 * The button's label for each status. A rejected user gets the same label as one who has not
 * applied yet, since he may apply again.
 */
const buttons = { none: "hot_submit", reject: "hot_submit", wait: "hot_wait", agree: "hot_agree" } as const;

export const View = observer(function UserHotScreen({ model }: { model: FameApplicationModel }) {
  const { known, submit } = model;
  // Falls back to "none" before anything is loaded. No button appears then, because the bottom bar
  // also waits for `known.value`, so nobody can submit before his earlier application is known.
  const status = known.value?.status ?? "none";
  const foot = (
    <BottomButton busy={submit.busy} disabled={status === "wait"} onTap={submit.run}>
      {R.string(buttons[status])}
    </BottomButton>
  );
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("hot_user_auth")} />} bottomNavigationBar={known.value && foot}>
      <QueryView of={known}>
        {({ reason }) => (
          <div className={css.page}>
            <Privileges />
            {status === "reject" && reason && <p className={css.reason}>{reason}</p>}
            <Request model={model} />
            <Needs />
          </div>
        )}
      </QueryView>
    </OverflowScaffold>
  );
});

/**
 * Pairs of a picture and the key of its text. That key also serves as the React key of the list
 * item, so it must not occur twice.
 */
const privileges = [
  ["hot_request_1.png", "hot_sign"],
  ["hot_request_2.png", "hot_shown"],
  ["hot_request_3.png", "hot_home"],
] as const;

const Privileges = () => (
  <section>
    <p>{R.string("hot_gives")}</p>
    <ul className={css.privileges}>
      {privileges.map(([picture, name]) => (
        <li key={name}>
          <Picture src={R.imagePath(picture)} width={72} />
          {R.string(name)}
        </li>
      ))}
    </ul>
  </section>
);

/**
 * Limits the text field and is shown in the counter, so both must use this one value.
 */
const maxLength = 250;

/**
 * An observer of its own: `View` does not read `request`, so typing redraws this part and not the
 * whole page. `setText` can be taken off the model because the model binds its methods.
 */
const Request = observer(function Request({ model: { request, setText } }: { model: FameApplicationModel }) {
  return (
    <label className={css.request}>
      <textarea
        rows={4}
        aria-label={R.string("hot_hint")}
        placeholder={R.string("hot_hint")}
        {...useTextField(request, setText, maxLength)}
      />
      <span>
        {countCharacters(request)}/{maxLength}
      </span>
    </label>
  );
});

const Needs = () => (
  <section>
    <h2>{R.string("hot_needs")}</h2>
    <dl className={css.needs}>
      <dt>{R.string("hot_followed")}</dt>
      <dd>{R.string("hot_followed_text", Util.appName)}</dd>
      <dt>{R.string("hot_anchor")}</dt>
      <dd>{R.string("hot_anchor_text")}</dd>
      <dt>{R.string("hot_famous")}</dt>
      <dd>{R.string("hot_famous_text")}</dd>
    </dl>
  </section>
);
