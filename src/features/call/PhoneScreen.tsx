import { observer } from "mobx-react-lite";
import { imageUrl } from "../../base/media/imageUrl";
import { CachedNetworkImage } from "../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../kit/pictures/Picture";
import type { Entry } from "../../toolkit/PageStack";
import { PhoneModel } from "./PhoneModel";
import css from "./PhoneScreen.module.css";
import { R } from "./R";
import type { Call } from "./register";

export const open = (entry: Entry<Call>) => new PhoneModel(entry);

const texts = { Init: "call_init", Wait: "call_wait", Join: "call_join", Error: "call_error" } as const;

export const View = observer(function PhoneScreen({ model }: { model: PhoneModel }) {
  const { peer, status, entry } = model;
  return (
    <main className={css.page}>
      <button type="button" className={css.close} aria-label={R.string("base_close")} onClick={() => entry.close()}>
        <Picture src={R.imagePath("close.svg")} />
      </button>
      <div className={css.peer}>
        {peer.icon && <CachedNetworkImage imageUrl={imageUrl(peer.icon, "!head375")} width={120} />}
        {peer.name && <h1>{peer.name}</h1>}
        <p role="status">{R.string(texts[status])}</p>
      </div>
      <div className={css.controls}>{status === "Join" ? <Talking model={model} /> : <Ringing model={model} />}</div>
    </main>
  );
});

const Talking = observer(function Talking({ model }: { model: PhoneModel }) {
  const { isMute, isHigh } = model;
  return (
    <>
      <Control
        name="call_mute"
        picture={isMute ? "phone_audio_mute_selected.png" : "phone_audio_mute.png"}
        isOn={isMute}
        onTap={model.toggleMute}
      />
      <Control name="call_cancel" picture="phone_cancel.png" onTap={model.hangUp} />
      <Control
        name="call_loud"
        picture={isHigh ? "phone_audio_high_selected.png" : "phone_audio_high.png"}
        isOn={isHigh}
        onTap={model.toggleHigh}
      />
    </>
  );
});

/** Who has answered cannot refuse any more; the caller may give up until the other one is there. */
const Ringing = observer(function Ringing({ model: { entry, status, reject, receive } }: { model: PhoneModel }) {
  const { isActive } = entry.args;
  const waits = isActive ? status !== "Error" : status === "Init";
  return (
    <>
      <Control name="call_cancel" picture="phone_cancel.png" onTap={waits ? reject : undefined} />
      {!isActive && <Control name="call_answer" picture="phone_green.png" onTap={waits ? receive : undefined} />}
    </>
  );
});

interface Props {
  name: Parameters<typeof R.string>[0];
  picture: Parameters<typeof R.imagePath>[0];
  /** Of a switch. */
  isOn?: boolean;
  onTap: (() => void) | undefined;
}

const Control = ({ name, picture, isOn, onTap }: Props) => (
  <button type="button" aria-pressed={isOn} disabled={!onTap} onClick={onTap}>
    <Picture src={R.imagePath(picture)} width={65} />
    {R.string(name)}
  </button>
);
