import { observer } from "mobx-react-lite";
import { Picture } from "../../../../kit/pictures/Picture";
import type { JubenGame } from "./JubenGame";
import { R } from "./R";
import { isPlayStep, type PlayStep } from "./records";
import css from "./StepList.module.css";

const looks = {
  ReadStory: ["ic_read.svg", "juben_read_story"],
  SelfIntroduction: ["ic_selfIntro.svg", "juben_self_intro"],
  PublicStory: ["ic_public.svg", "juben_public_story"],
  OneSearch: ["ic_onesearch.svg", "juben_one_search"],
  TwoSearch: ["ic_onesearch.svg", "juben_two_search"],
  ThreeSearch: ["ic_onesearch.svg", "juben_three_search"],
  Meeting: ["ic_meeting.svg", "juben_meeting"],
  Vote: ["ic_vote.svg", "juben_vote"],
} as const satisfies { [Step in PlayStep]: readonly [string, string] };

/** What the script consists of, to look up. */
export const StepList = observer(function StepList({ game }: { game: JubenGame }) {
  const steps = game.script?.steps.filter(isPlayStep) ?? [];
  return (
    <ol className={css.steps} aria-label={R.string("juben_steps")}>
      {steps.map((step) => {
        const [picture, title] = looks[step];
        return (
          <li key={step}>
            <Picture src={R.imagePath(picture)} />
            {R.string(title)}
          </li>
        );
      })}
    </ol>
  );
});
