/*
 * Carries one offered package from the button press to the installer. A press tries the app store
 * first, then downloads, compares the hash and installs; the progress callback feeds the label
 * meanwhile. A file that passed the check is remembered, so later presses go straight to the
 * installer.
 */
import { makeAutoObservable, runInAction } from "mobx";
import { MainChannel } from "../../base/phone/MainChannel";
import { MissingPluginException } from "../../device/channel";
import { noteIgnoredTap } from "../../toolkit/noteIgnoredTap";
import { Toast } from "../dialogs/Toast";
import type { UpgradeInfo } from "./loadUpgradeInfo";
import { openWebsite } from "./openWebsite";
import { R } from "./R";

/** Downloads a package and passes it to the phone's installer. Goes on when the user leaves the page. */
export class UpgradeModel {
  isDownloading = false;
  received = 0;
  total = 0;
  /** Whether the file is complete, and has the hash of the offered package. */
  #isReady = false;
  readonly #path: string;

  constructor(
    readonly info: UpgradeInfo,
    folder: string,
  ) {
    this.#path = `${folder}/upgrade.apk`;
    // Bound methods let the page pass `press`, and the download pass `count`, without their
    // object.
    makeAutoObservable(this, { info: false }, { autoBind: true });
  }

  get label() {
    if (!this.isDownloading) return R.string("update_now");
    const { received, total } = this;
    // Without a known total no percentage exists: 2500000 bytes of -1 show as 2.5MB. Before the
    // first report, 0 of 0 shows as 0.00%, as the divisor is at least 1.
    const hasNoEnd = received > 0 && total <= 0;
    const far = hasNoEnd ? `${(received / 1e6).toFixed(1)}MB` : `${((received / Math.max(1, total)) * 100).toFixed(2)}%`;
    return `${R.string("the_download_progress")}：${far}`;
  }

  async press() {
    const market = this.info.package;
    if (market && (await MainChannel.goToAppMarket(market).catch(() => false))) return;
    // Checked after the store's answer, since another press may have started the download during
    // that wait.
    if (this.isDownloading) return noteIgnoredTap("the new version is still being downloaded");
    try {
      this.#isReady ||= await this.download();
    } catch (error) {
      // Without a native download method a retry can't help, so the website opens instead of the
      // error toast.
      if (error instanceof MissingPluginException) return void (await openWebsite());
      console.warn("The package did not come", error);
    }
    if (this.#isReady) await MainChannel.installApk(this.#path);
    else Toast.show(R.string("download_error_check_storage"));
  }

  private async download(): Promise<boolean> {
    this.isDownloading = true;
    this.received = 0;
    this.total = 0;
    try {
      await MainChannel.downloadFile({ url: this.info.url, path: this.#path, tell: this.count });
      return (await MainChannel.getFileMD5(this.#path)) === this.info.md5;
    } finally {
      // After an await the code is outside the MobX action, so the change needs its own. It also
      // runs on failure, or else later presses would be ignored.
      runInAction(() => (this.isDownloading = false));
    }
  }

  private count(received: number, total: number) {
    this.received = received;
    this.total = total;
  }
}
