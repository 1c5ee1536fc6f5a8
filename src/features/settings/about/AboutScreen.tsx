import { observer } from "mobx-react-lite";
import { eventCenter } from "../../../base/events";
import { Constant } from "../../../base/phone/Constant";
import { Util } from "../../../base/phone/Util";
import { Query } from "../../../kit/loading/Query";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { Picture } from "../../../kit/pictures/Picture";
import { licenseUrl } from "../../../kit/terms/LicenseDialog";
import { WebviewScreen } from "../../../kit/web/openWeb";
import { UrlLauncher } from "../../../link/UrlLauncher";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import css from "./AboutScreen.module.css";
import { type About, loadAbout } from "./aboutApi";

export function open({ life }: Entry) {
  // store reviewers see no contact; whether the user is one is known only shortly after the first start
  const about = new Query<About>(life, async (signal) => (Util.isVerify ? { contact: "" } : loadAbout(signal)));
  eventCenter.addListener("System.Verify.Changed", about.reload, life);
  return about;
}

const readLicense = () => WebviewScreen.show({ url: licenseUrl("protocol"), title: R.string("base_user_privacy_title") });

/** The page is complete even without what the service adds. */
export const View = observer(function AboutScreen({ model }: { model: Query<About> }) {
  const { contact, site } = model.value ?? {};
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("about_title")} />}>
      <div className={css.page}>
        <section>
          <Picture src={R.imagePath("logo.png")} width={105} />
          <h2>{Util.appName}</h2>
          <p>Version {Constant.versionName}</p>
        </section>
        <p>{contact}</p>
        {site && (
          <p>
            {site.prefix}
            <button type="button" onClick={() => UrlLauncher.launch(site.url)}>
              {site.text}
            </button>
          </p>
        )}
        <button type="button" onClick={readLicense}>
          {R.string("about_license")}
        </button>
        <small>{R.string("about_rights", Util.appName)}</small>
      </div>
    </OverflowScaffold>
  );
});
