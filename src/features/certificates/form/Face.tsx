/*
 * Shows the applicant's picture, name, sex and age next to an example portrait, with the
 * requirements above them. The data comes from `form.applicant`, which the model replaces after
 * the picture was edited, so the section then redraws itself. The edit button depends on whether
 * another feature has registered the screen for it.
 */
import { observer } from "mobx-react-lite";
import { hasManager } from "../../../base/managers";
import { Constant } from "../../../base/phone/Constant";
import { System } from "../../../base/phone/System";
import { AgeChip } from "../../../kit/people/AgeChip";
import { Picture } from "../../../kit/pictures/Picture";
import { WebviewScreen } from "../../../kit/web/openWeb";
import type { Faces } from "../certificateApi";
import { R } from "../R";
import { Example } from "./Example";
import css from "./Face.module.css";
import type { Props } from "./Form";
import pictures from "./Pictures.module.css";

/**
 * Opens the help page about portraits in the web view. The package name goes along in the query.
 */
const showRules = () =>
  WebviewScreen.show({
    url: `${System.domain}help/?q=headpic&package=${Constant.packageName}`,
    title: R.string("auth_user_avatar_title"),
  });

/** Whom people will meet, beside a face as it should be. */
export const Face = observer(function Face({ form, demo, model }: Props & { demo: Faces["demo"] }) {
  // Read during rendering, so the observer notices when `know` sets a new applicant. `AgeChip`
  // receives 1 or 2 and nothing else: a `sex` of 1 stays 1, while 0 or any other value becomes 2.
  // The edit button is checked with `hasManager` because `model.modify` calls that very method.
  const { icon, name, sex, age } = form.applicant;
  return (
    <section>
      <h2>{R.string("update_your_profile")}</h2>
      <div className={css.rules}>
        {demo.description}
        <button type="button" onClick={showRules}>
          {R.string("detail_introduce")}
        </button>
      </div>
      <div className={pictures.pictures}>
        <div>
          <Example path={demo.icon} style="!head375" label={R.string("avatar_eg")} />
          <span className={pictures.hint}>{R.string("avatar_eg")}</span>
        </div>
        <div>
          <Example path={icon} style="!head375" label={name} />
          <span className={pictures.name}>
            <span>{name}</span>
            <AgeChip sex={sex === 1 ? 1 : 2} age={age} />
          </span>
          {hasManager("personaldata", "openImageModifyScreen") && (
            <button type="button" className={pictures.edit} aria-label={R.string("modify")} onClick={model.modify.run}>
              <Picture src={R.imagePath("icon_edit.png")} width={20} />
            </button>
          )}
        </div>
      </div>
    </section>
  );
});
