/*
 * Lists the skills under their headings and marks those with an application. The model supplies
 * the list, `skillGroupsOf` arranges it, and a cell looks up its own state and text. A tap runs
 * `model.choose`, which opens the form or whatever the user has to complete first.
 */
import { observer } from "mobx-react-lite";
import { ErrorData } from "../../../kit/loading/ErrorData";
import { QueryView } from "../../../kit/loading/QueryView";
import { useAsyncAction } from "../../../kit/loading/useAsyncAction";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { Avatar } from "../../../kit/people/Avatar";
import type { Entry } from "../../../toolkit/PageStack";
import type { SkillCategory } from "../certificateApi";
import { R } from "../R";
import { CategoryModel } from "./CategoryModel";
import css from "./CategoryScreen.module.css";
import { applicationStateText, skillGroupsOf } from "./skillGroupsOf";

/**
 * The entry carries no arguments that matter here; the model needs it for its lifetime and for the
 * reloads.
 */
export const open = (entry: Entry<object>) => new CategoryModel(entry);

/** All skills that the user can apply for, with the state of each application. */
export const View = observer(function CategoryScreen({ model }: { model: CategoryModel }) {
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("apply_certificate")} />}>
      <QueryView of={model.list}>
        {(list) => {
          // Worked out again on each rendering of the list, so a skill moves to the user's own
          // group as soon as a reload reports it as held.
          const groups = skillGroupsOf(list);
          if (!groups.length) return <ErrorData message={R.string("unbeliever")} />;
          // The group of the user's own skills has the `cid` 0, so `!cid` marks it and no other
          // heading needs a flag.
          return groups.map(({ cid, name, items }) => (
            <section key={cid} className={css.group} data-held={!cid}>
              <h2>{name}</h2>
              <ul>
                {items.map((item) => (
                  <Cell key={item.cid} item={item} model={model} />
                ))}
              </ul>
            </section>
          ));
        }}
      </QueryView>
    </OverflowScaffold>
  );
});

/**
 * An observer of its own, so that it follows the model's list when it reads its state.
 */
const Cell = observer(function Cell({ item, model }: { item: SkillCategory; model: CategoryModel }) {
  const { run } = useAsyncAction(); // one action for each cell, so that a tap on another cell is not ignored
  const state = model.stateOf(item);
  // Empty for -1, as the array has no such index, and for states whose text is empty. The badge is
  // then left out. A state of 2 gives the text for a rejected application.
  const tip = applicationStateText(state);
  return (
    <li>
      <button type="button" onClick={() => run(() => model.choose(item))}>
        <Avatar icon={item.icon} size={60} />
        {tip && <small data-state={state}>{tip}</small>}
        {item.name}
      </button>
    </li>
  );
});
