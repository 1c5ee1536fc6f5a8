/*
 * Lists the interests by group and lets the user switch each one on or off. `QueryView` hands over
 * the list once the model's query has it, and every `Choice` reads and changes the model's set
 * directly. The button at the foot runs `submit`.
 */
import { observer } from "mobx-react-lite";
import type { InterestGroup } from "../../../../wire/interests";
import { imageUrl } from "../../../base/media/imageUrl";
import { QueryView } from "../../../kit/loading/QueryView";
import { BottomButton } from "../../../kit/page/BottomButton";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import { StepPage } from "../StepPage";
import { InterestSetModel } from "./InterestSetModel";
import css from "./InterestSetScreen.module.css";

export const open = (entry: Entry) => new InterestSetModel(entry);

export const View = observer(function InterestSetScreen({ model }: { model: InterestSetModel }) {
  const { groups, submit, chosen } = model;
  // Disabled while the set is empty, so an empty choice cannot be sent from here. Reading `size`
  // makes the page draw again when the number of choices changes.
  const confirm = (
    <BottomButton disabled={!chosen.size} busy={submit.busy} onTap={submit.run}>
      {R.string("login_ensure")}
    </BottomButton>
  );
  return (
    <StepPage heading={R.string("select_your_interest")} note={R.string("select_your_interest_for_recommend")} foot={confirm}>
      <QueryView of={groups}>
        {(list) =>
          list.map(({ cid, name, data }) => (
            <section key={cid} className={css.group}>
              <h3 className={css.name}>{name}</h3>
              <div className={css.grid}>
                {data.map((interest) => (
                  <Choice key={interest.cid} interest={interest} model={model} />
                ))}
              </div>
            </section>
          ))
        }
      </QueryView>
    </StepPage>
  );
});

/**
 * A component of its own, because `observer` skips drawing when the props are the same. A tap thus
 * redraws this choice and not its neighbours, although the page around them follows the size of
 * the set. The `cid` is that of the interest, not of its group.
 */
const Choice = observer(function Choice({
  interest: { cid, name, icon },
  model,
}: {
  interest: InterestGroup["data"][number];
  model: InterestSetModel;
}) {
  return (
    <button type="button" className={css.choice} aria-pressed={model.chosen.has(cid)} onClick={() => model.toggle(cid)}>
      <span className={css.picture}>
        <CachedNetworkImage imageUrl={imageUrl(icon, "!head150")} width={45} />
      </span>
      {name}
    </button>
  );
});
