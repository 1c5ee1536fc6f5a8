import { shareByBrowser } from "../../../device/shareByBrowser";
import { ConfirmDialog } from "../../../kit/dialogs/ConfirmDialog";
import { displayModalBottomSheet } from "../../../kit/dialogs/overlay";
import { SheetPanel } from "../../../kit/dialogs/SheetPanel";
import { showError, Toast } from "../../../kit/dialogs/Toast";
import { Picture } from "../../../kit/pictures/Picture";
import { QQApp, WechatApp } from "../../../link/outsideApps";
import { abortIfLeft } from "../../../toolkit/abortIfLeft";
import { R } from "./R";
import css from "./share.module.css";
import { loadShare, type ShareInfo } from "./shareApi";

type Options = Parameters<typeof loadShare>[1];

/** Hides a failure from the user, because success is not reported either. */
const quietly = (work: Promise<unknown>) => void work.catch((error) => console.warn("Not shared", error));

const wechat = (scene: "session" | "timeline") => (info: ShareInfo) =>
  info.type === 1 ? WechatApp.share(info, scene) : Promise.resolve();

const targets = [
  { app: WechatApp, label: R.string("share_wechat"), picture: "share_wechat.png", send: wechat("session") },
  { app: WechatApp, label: R.string("share_friend"), picture: "share_friend.png", send: wechat("timeline") },
  { app: QQApp, label: "QQ", picture: "share_qq.png", send: QQApp.share },
  { app: QQApp, label: R.string("share_qzone"), picture: "share_qzone.png", send: QQApp.shareToQzone },
] as const;

/** Whether the app is installed. An error counts as no. */
const isThere = (app: typeof WechatApp | typeof QQApp) => app.isInstalled().catch(() => false);

/** Shares without WeChat and QQ: by the browser's share dialog, or by copying. */
async function shareElsewhere({ title, description: text, url }: ShareInfo) {
  const send = async () => {
    if ((await shareByBrowser({ title, text, url })) === "copied") Toast.show(R.string("share_copied"));
  };
  try {
    await send();
  } catch {
    // loading the card took time, and some browsers share only right after a tap
    const isWanted = await ConfirmDialog.show({ text: title, positive: R.string("share_now") });
    if (isWanted) await send().catch(showError);
  }
}

/** Offers the apps to which a user's card can be sent. Stays open, since one card may go to several places. */
export async function shareUser(uid: number, options?: Options) {
  const asked = [loadShare(uid, options).catch(() => undefined), ...targets.map(({ app }) => isThere(app))] as const;
  const [info, ...there] = await abortIfLeft(Promise.all(asked));
  if (!info) return;
  const offered = targets.filter((_, index) => there[index]);
  if (!offered.length) return shareElsewhere(info);
  await displayModalBottomSheet({
    ground: "none",
    builder: (close) => (
      <SheetPanel title={R.string("share_title")} submitLabel={R.string("cancel")} onSubmit={() => close()}>
        <div className={css.targets}>
          {offered.map(({ label, picture, send }) => (
            <button key={label} type="button" onClick={() => quietly(send(info))}>
              <Picture src={R.imagePath(picture)} width={45} />
              {label}
            </button>
          ))}
        </div>
      </SheetPanel>
    ),
  });
}

/** Sends the card straight to WeChat or QQ. */
export async function shareDirect(uid: number, to: string, options?: Options) {
  const way = { wechat: targets[0], qq: targets[2] }[to];
  const info = way && (await abortIfLeft(loadShare(uid, options).catch(() => undefined)));
  if (!info) return;
  if (await isThere(way.app)) quietly(way.send(info));
  else await shareElsewhere(info);
}
