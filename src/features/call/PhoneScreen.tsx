import { observer } from "mobx-react-lite";
import { trustedImageUrl } from "../../base/media/imageUrl";
import { formatTimeClock } from "../../base/words/times";
import { NumText } from "../../kit/marks/NumText";
import { CachedNetworkImage } from "../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../kit/pictures/Picture";
import { bottomBarRef } from "../../toolkit/bottomBar";
import type { Entry } from "../../toolkit/PageStack";
import { CallModel } from "./CallModel";
import css from "./PhoneScreen.module.css";
import { R } from "./R";
import type { CallScreenArgs } from "./register";

export const open = (entry: Entry<CallScreenArgs>) => new CallModel(entry);

const texts = { Init: "call_init", Wait: "call_wait", Join: "call_join", Error: "call_error" } as const;

export const View = observer(function PhoneScreen({ model }: { model: CallModel }) {
  const { peer, status, isOver, voice, entry } = model;
  const talks = status === "Join";
  return (
    <main className={css.page}>
      <img className={css.ground} src={R.imagePath("call_ground.svg")} alt="" />
      <img className={css.ground} src={R.imagePath("call_ground_lit.svg")} alt="" data-lit={talks} />
      <button type="button" className={css.close} aria-label={R.string("base_close")} onClick={() => entry.close()}>
        <Picture src={R.imagePath("close.svg")} width={26} />
      </button>
      <div className={css.peer}>
        <span className={css.face} data-talks={talks} data-sounds={talks ? voice.isHeard : !isOver}>
          {peer.icon ? (
            <CachedNetworkImage imageUrl={trustedImageUrl(peer.icon, "!head375")} width="90%" />
          ) : (
            <Picture src={R.imagePath("nobody.svg")} width={72} />
          )}
        </span>
        <h1>{peer.name}</h1>
        <p>
          <span role="status">{R.string(talks && voice.isWithheld ? "call_withheld" : texts[status])}</span>
          {talks && <Duration model={model} />}
        </p>
      </div>
      <div ref={bottomBarRef} className={css.controls}>
        {talks ? <Talking model={model} /> : <Ringing model={model} />}
      </div>
    </main>
  );
});

const Duration = observer(({ model }: { model: CallModel }) => <NumText>{formatTimeClock(model.duration)}</NumText>);

const Talking = observer(function Talking({ model }: { model: CallModel }) {
  const { isMute, isHigh, toggleMute, toggleHigh } = model.voice;
  return (
    <>
      <Control
        name="call_mute"
        picture={isMute ? "phone_audio_mute_selected.png" : "phone_audio_mute.png"}
        isOn={isMute}
        onTap={toggleMute}
      />
      <Control name="call_cancel" picture="phone_cancel.png" onTap={model.hangUp} />
      <Control
        name="call_loud"
        picture={isHigh ? "phone_audio_high_selected.png" : "phone_audio_high.png"}
        isOn={isHigh}
        onTap={toggleHigh}
      />
    </>
  );
});

/** The buttons before the call is connected. The caller can cancel until then, the called person can refuse until he answers. */
const Ringing = observer(function Ringing({ model: { entry, status, isOver, reject, receive } }: { model: CallModel }) {
  const { isActive } = entry.args;
  const waits = isActive ? !isOver : status === "Init";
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
  /** The state of a switch. Undefined for other buttons. */
  isOn?: boolean;
  onTap: (() => void) | undefined;
}

const Control = ({ name, picture, isOn, onTap }: Props) => (
  <button type="button" aria-pressed={isOn} disabled={!onTap} onClick={onTap}>
    <Picture src={R.imagePath(picture)} width={68} />
    {R.string(name)}
  </button>
);
