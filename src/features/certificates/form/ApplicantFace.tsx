import { observer } from "mobx-react-lite";
import { Constant } from "../../../base/phone/Constant";
import { System } from "../../../base/phone/System";
import { AgeChip } from "../../../kit/people/AgeChip";
import { Picture } from "../../../kit/pictures/Picture";
import { WebviewScreen } from "../../../kit/web/openWeb";
import type { ApplicantInfo } from "../certificateApi";
import { R } from "../R";
import css from "./ApplicantFace.module.css";
import type { CertificateFieldProps } from "./CertificateForm";
import pictures from "./Pictures.module.css";
import { ZoomablePicture } from "./ZoomablePicture";

const showRules = () =>
  WebviewScreen.show({
    url: `${System.domain}help/?q=headpic&package=${Constant.packageName}`,
    title: R.string("auth_user_avatar_title"),
  });

/** The applicant's picture, beside an example of an acceptable one. */
export const ApplicantFace = observer(function ApplicantFace({
  form,
  demo,
  model,
}: CertificateFieldProps & { demo: ApplicantInfo["demo"] }) {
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
          <ZoomablePicture path={demo.icon} style="!head375" label={R.string("avatar_eg")} />
          <span className={pictures.hint}>{R.string("avatar_eg")}</span>
        </div>
        <div>
          <ZoomablePicture path={icon} style="!head375" label={name} />
          <span className={pictures.name}>
            <span>{name}</span>
            <AgeChip sex={sex === 1 ? 1 : 2} age={age} />
          </span>
          <button type="button" className={pictures.edit} aria-label={R.string("modify")} onClick={model.modify.run}>
            <Picture src={R.imagePath("icon_edit.png")} width={20} />
          </button>
        </div>
      </div>
    </section>
  );
});
