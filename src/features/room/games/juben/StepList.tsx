/*
 * Lists the playable steps of the current script with a picture and a title, in the script's own
 * order. Without a script the list is empty.
 */
import { observer } from "mobx-react-lite";
import type { JubenStep } from "../../../../../wire/juben";
import { Picture } from "../../../../kit/pictures/Picture";
import type { JubenGame } from "./JubenGame";
import { R } from "./R";
import { isPlayStep } from "./records";
import css from "./StepList.module.css";

/**
 * The mapped type demands an entry for each `JubenStep`, so a new step does not compile until it
 * has a look here. The three searches share a picture and differ in their titles.
 */
const looks = {
  readStory: ["ic_read.svg", "juben_read_story"],
  selfIntroduction: ["ic_selfIntro.svg", "juben_self_intro"],
  publicStory: ["ic_public.svg", "juben_public_story"],
  oneSearch: ["ic_onesearch.svg", "juben_one_search"],
  twoSearch: ["ic_onesearch.svg", "juben_two_search"],
  threeSearch: ["ic_onesearch.svg", "juben_three_search"],
  meeting: ["ic_meeting.svg", "juben_meeting"],
  vote: ["ic_vote.svg", "juben_vote"],
} as const satisfies { [Step in JubenStep]: readonly [string, string] };

/** Lists the steps of the script. */
export const StepList = observer(function StepList({ game }: { game: JubenGame }) {
  // The filter also narrows the type to the steps that have an entry in `looks`.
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
