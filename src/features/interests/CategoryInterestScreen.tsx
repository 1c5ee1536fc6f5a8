/*
 * Draws the interests in their groups as buttons, with one action for all of them and one to
 * confirm. The state lives in InterestsModel: taps call it, and the observers redraw from its set
 * of chosen ids. Confirming closes the page with the result, unless nothing is chosen.
 */
import { observer } from "mobx-react-lite";
import type { InterestGroup } from "../../../wire/interests";
import { imageUrl } from "../../base/media/imageUrl";
import { QueryView } from "../../kit/loading/QueryView";
import { BaseAppBar } from "../../kit/page/BaseAppBar";
import { BottomButton } from "../../kit/page/BottomButton";
import { OverflowScaffold } from "../../kit/page/OverflowScaffold";
import { CachedNetworkImage } from "../../kit/pictures/CachedNetworkImage";
import type { Entry } from "../../toolkit/PageStack";
import css from "./CategoryInterestScreen.module.css";
import { InterestsModel } from "./InterestsModel";
import { R } from "./R";
import type { ChosenInterests } from "./register";

export const open = (entry: Entry<object, ChosenInterests>) => new InterestsModel(entry);

export const View = observer(function CategoryInterestScreen({ model }: { model: InterestsModel }) {
  // The methods are used apart from the model, which autoBind allows. Reading `hasAll` here means
  // that View redraws when that answer flips, not at each tap.
  const { groups, hasAll, toggleAll, submit } = model;
  // The label follows what the next tap will do: once all are chosen, it offers to clear them.
  // Until a group has arrived there is no handler, as there would be nothing to choose.
  const all = R.string(hasAll ? "cancel_choose_all" : "choose_all");
  return (
    <OverflowScaffold
      appBar={
        <BaseAppBar title={R.string("interest")} actionTitle={all} onPressed={groups.value?.length ? toggleAll : undefined} />
      }
      bottomNavigationBar={<BottomButton onTap={submit}>{R.string("sure")}</BottomButton>}
    >
      <QueryView of={groups}>
        {(list) => (
          <div className={css.list}>
            {list.map(({ cid, name, data }) => (
              <section key={cid}>
                <h2>{name}</h2>
                <div className={css.grid}>
                  {data.map((interest) => (
                    <Choice key={interest.cid} interest={interest} model={model} />
                  ))}
                </div>
              </section>
            ))}
          </div>
        )}
      </QueryView>
    </OverflowScaffold>
  );
});

/**
 * Reads the chosen set in its own render and therefore has to be an observer itself. An interest
 * that stands in two groups has two buttons with one cid, so both are pressed and released
 * together.
 */
const Choice = observer(function Choice({ interest, model }: { interest: InterestGroup["data"][number]; model: InterestsModel }) {
  const { cid, name, icon } = interest;
  return (
    <button type="button" aria-pressed={model.chosen.has(cid)} onClick={() => model.toggle(cid)}>
      <CachedNetworkImage imageUrl={imageUrl(icon, "!head150")} width={44} />
      <span>{name}</span>
    </button>
  );
});
