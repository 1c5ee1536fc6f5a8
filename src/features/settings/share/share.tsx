import { displayModalBottomSheet } from "../../../kit/dialogs/overlay";
import { SheetPanel } from "../../../kit/dialogs/SheetPanel";
import { Picture } from "../../../kit/pictures/Picture";
import { QQApp, WechatApp } from "../../../link/outsideApps";
import { R } from "./R";
import css from "./share.module.css";
import { loadShare, type ShareInfo } from "./shareApi";

type Options = Parameters<typeof loadShare>[1];

/** Nobody learns whether the other app has sent the card, so nothing is said of a failure either. */
const quietly = (work: Promise<unknown>) => void work.catch((error) => console.warn("Not shared", error));

const wechat = (scene: "session" | "timeline") => (info: ShareInfo) =>
  info.type === 1 ? WechatApp.share(info, scene) : Promise.resolve();

const targets = [
  { label: R.string("share_wechat"), picture: "share_wechat.png", send: wechat("session") },
  { label: R.string("share_friend"), picture: "share_friend.png", send: wechat("timeline") },
  { label: "QQ", picture: "share_qq.png", send: QQApp.share },
  { label: R.string("share_qzone"), picture: "share_qzone.png", send: QQApp.shareToQzone },
] as const;

/** The sheet stays: one card may go to several places. */
export async function share(uid: number, options?: Options) {
  const info = await loadShare(uid, options).catch(() => undefined);
  if (!info) return;
  await displayModalBottomSheet({
    ground: "none",
    builder: (close) => (
      <SheetPanel title={R.string("share_title")} submitLabel={R.string("cancel")} onSubmit={() => close()}>
        <div className={css.targets}>
          {targets.map(({ label, picture, send }) => (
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

/** Straight to one of the two apps. */
export async function shareDirect(uid: number, to: string, options?: Options) {
  const send = { wechat: wechat("session"), qq: QQApp.share }[to];
  const info = send && (await loadShare(uid, options).catch(() => undefined));
  if (info) quietly(send(info));
}
