/*
 * Shows two buttons for the gender and one for the next step. A tap on a gender goes to `select`,
 * and the pressed state comes back from the model's `sex`, so at most one button is pressed.
 */
import { observer } from "mobx-react-lite";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import type { SignUpProfile } from "../loginApi";
import { R } from "../R";
import { StepButton } from "../StepButton";
import { StepPage } from "../StepPage";
import { GenderModel } from "./GenderModel";
import css from "./profile.module.css";

export const open = ({ args }: Entry<Omit<SignUpProfile, "sex">>) => new GenderModel(args);

/**
 * The values of `sex` go into the profile unchanged. `as const` keeps them as literal types, which
 * `select` and `R.imagePath` can check, and the order here is the order on the page.
 */
const genders = [
  { sex: "2", label: "login_female", icon: "girls.svg" },
  { sex: "1", label: "login_male", icon: "boys.svg" },
] as const;

/**
 * Before a choice `sex` is undefined and neither button is pressed. The next step can still be
 * tapped, and the model then answers with a hint.
 */
export const View = observer(function GenderScreen({ model }: { model: GenderModel }) {
  return (
    <StepPage
      heading={R.string("select_your_gender")}
      note={R.string("gender_cant_update")}
      action={<StepButton onTap={model.next}>{R.string("next_step")}</StepButton>}
    >
      <div className={css.genders}>
        {genders.map(({ sex, label, icon }) => (
          <button
            key={sex}
            type="button"
            aria-pressed={model.sex === sex}
            className={css.gender}
            data-sex={sex}
            onClick={() => model.select(sex)}
          >
            <span className={css.disc}>
              <Picture src={R.imagePath(icon)} width={30} color="same" />
            </span>
            {R.string(label)}
          </button>
        ))}
      </div>
    </StepPage>
  );
});
