/*
 * Builds the page of one skill: `open` makes the model for a stack entry, and `View` draws from
 * it. Until there is a skill to show, or when `failure` is set, a plain scaffold with a loader or
 * an error takes the place of the page. After that the sections read the model, and their taps go
 * back to its methods. These are handed over without their object, which works because the model
 * binds them to itself.
 */
import { observer } from "mobx-react-lite";
import { ErrorData } from "../../../kit/loading/ErrorData";
import { Loading } from "../../../kit/loading/Loading";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { RoundButton } from "../../../kit/page/RoundButton";
import type { Entry } from "../../../toolkit/PageStack";
import { PullToRefresh } from "../../../toolkit/PullToRefresh";
import { stack } from "../../../toolkit/stack";
import { VirtualList } from "../../../toolkit/VirtualList";
import { R } from "../R";
import { RatingRow } from "../ratings/RatingRow";
import { RatingsHead } from "../ratings/RatingsHead";
import type { SkillRef } from "../register";
import type { Rating } from "../skillApi";
import { CompanionHeader } from "./CompanionHeader";
import { foldCover, SkillCover } from "./SkillCover";
import { SkillFooter } from "./SkillFooter";
import { SkillIntro } from "./SkillIntro";
import { SkillModel } from "./SkillModel";
import { SkillOrderWays } from "./SkillOrderWays";
import css from "./SkillScreen.module.css";

export const open = (entry: Entry<SkillRef>) => new SkillModel(entry);

export const View = observer(function SkillScreen({ model }: { model: SkillModel }) {
  const { skill, failure } = model;
  const shown = skill.value;
  // A failure wins over a skill that is already loaded, because the ratings of an untapped first
  // option can fail after the skill has arrived. Tapping the error reloads the skill, and once
  // that succeeds, the model also reloads the ratings of the option it keeps.
  if (!shown || failure !== undefined) {
    return (
      <OverflowScaffold appBar={<BaseAppBar />}>
        {failure === undefined ? <Loading /> : <ErrorData message={failure} onTap={skill.reload} />}
      </OverflowScaffold>
    );
  }
  // Scroll events do not bubble, so they are caught in the capture phase. The target is whichever
  // element inside the page has scrolled.
  return (
    <div className={css.page} onScrollCapture={({ target }) => foldCover(target as HTMLElement)}>
      <PullToRefresh refreshing={false} onRefresh={skill.refresh}>
        <SkillCover skill={shown} onTap={model.view} />
        <div className={css.sections}>
          <SkillIntro skill={shown} model={model} />
          <CompanionHeader skill={shown} openRoom={model.openRoom} />
          <SkillOrderWays model={model} />
          <RatingsHead skill={shown} model={model} />
        </div>
        <Ratings model={model} />
        <div className={css.room} />
      </PullToRefresh>
      <header className={css.bar}>
        <RoundButton picture={R.imagePath("back_white.svg")} label={R.string("base_go_back")} onTap={() => stack.back()} />
        <RoundButton picture={R.imagePath("icon_share.png")} label={R.string("share")} onTap={model.share.run} />
        <RoundButton picture={R.imagePath("more.svg")} label={R.string("more")} onTap={model.menu.run} />
      </header>
      <SkillFooter model={model} />
    </div>
  );
});

/**
 * Both functions stand outside the component, so the list gets the same ones at each drawing.
 */
const keyOf = ({ id }: Rating) => id;
const draw = (rating: Rating) => <RatingRow rating={rating} />;

/**
 * An observer of its own, so that arriving ratings redraw the list without the page around it. It
 * is empty until the chosen option's ratings have loaded.
 */
const Ratings = observer(function Ratings({ model: { choice } }: { model: SkillModel }) {
  return <VirtualList rows={choice?.ratings.value?.rows ?? []} keyOf={keyOf} draw={draw} />;
});
