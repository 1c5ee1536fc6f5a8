import { observer } from "mobx-react-lite";
import { ErrorData } from "../../../kit/loading/ErrorData";
import { Loading } from "../../../kit/loading/Loading";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { RoundButton } from "../../../kit/page/RoundButton";
import { LongList } from "../../../toolkit/LongList";
import type { Entry } from "../../../toolkit/PageStack";
import { Refreshable } from "../../../toolkit/Refreshable";
import { stack } from "../../../toolkit/stack";
import { R } from "../R";
import { RatingRow } from "../ratings/RatingRow";
import { RatingsHead } from "../ratings/RatingsHead";
import type { Offered } from "../register";
import type { Rating } from "../skillApi";
import { Cover, foldCover } from "./Cover";
import { Footer } from "./Footer";
import { Intro } from "./Intro";
import { SkillModel } from "./SkillModel";
import css from "./SkillScreen.module.css";
import { Ways } from "./Ways";
import { Who } from "./Who";

export const open = (entry: Entry<Offered>) => new SkillModel(entry);

export const View = observer(function SkillScreen({ model }: { model: SkillModel }) {
  const { skill, failure } = model;
  const shown = skill.value;
  if (!shown || failure !== undefined) {
    return (
      <OverflowScaffold appBar={<BaseAppBar />}>
        {failure === undefined ? <Loading /> : <ErrorData message={failure} onTap={skill.reload} />}
      </OverflowScaffold>
    );
  }
  return (
    <div className={css.page} onScrollCapture={({ target }) => foldCover(target as HTMLElement)}>
      <Refreshable refreshing={false} onRefresh={skill.refresh}>
        <Cover skill={shown} onTap={model.view} />
        <div className={css.sections}>
          <Intro skill={shown} model={model} />
          <Who skill={shown} openRoom={model.openRoom} />
          <Ways model={model} />
          <RatingsHead skill={shown} model={model} />
        </div>
        <Ratings model={model} />
        <div className={css.room} />
      </Refreshable>
      <header className={css.bar}>
        <RoundButton picture={R.imagePath("back_white.svg")} label={R.string("base_go_back")} onTap={() => stack.back()} />
        <RoundButton picture={R.imagePath("icon_share.png")} label={R.string("share")} onTap={model.share.run} />
        <RoundButton picture={R.imagePath("more.svg")} label={R.string("more")} onTap={model.menu.run} />
      </header>
      <Footer model={model} />
    </div>
  );
});

const keyOf = ({ id }: Rating) => id;
const draw = (rating: Rating) => <RatingRow rating={rating} />;

const Ratings = observer(function Ratings({ model: { choice } }: { model: SkillModel }) {
  return <LongList rows={choice?.ratings.value?.rows ?? []} keyOf={keyOf} draw={draw} />;
});
