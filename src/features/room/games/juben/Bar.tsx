import { observer } from "mobx-react-lite";
import { getManager } from "../../../../base/managers";
import type { MenuItem } from "../../../../kit/dialogs/showMenu";
import { Toast } from "../../../../kit/dialogs/Toast";
import { useAsyncAction } from "../../../../kit/loading/useAsyncAction";
import { Picture } from "../../../../kit/pictures/Picture";
import { bottomBarRef } from "../../../../toolkit/bottomBar";
import { stack } from "../../../../toolkit/stack";
import { type Action, actionFor } from "./actionFor";
import css from "./Bar.module.css";
import type { JubenGame } from "./JubenGame";
import { R } from "./R";

interface Tool extends MenuItem {
  picture: string;
  /** Whether a switch is on. It stays one button under both labels, so that a second tap turns it back. */
  isOn?: boolean;
  hasDot?: boolean;
}

interface Props {
  game: JubenGame;
  /** Opens the list of steps. Only set while the script runs. */
  showSteps?: (() => void) | undefined;
}

/** Tools on the left, and the user's next action on the right. */
export const Bar = observer(function Bar({ game, showSteps }: Props) {
  const action = actionFor(game);
  const tap = useAsyncAction();
  return (
    <footer ref={bottomBarRef} className={css.bar}>
      {toolsFor(game, showSteps).map(({ label, picture, isOn, hasDot, run }) => (
        <button
          key={isOn === undefined ? picture : "switch"}
          type="button"
          className={css.tool}
          data-on={isOn}
          onClick={() => tap.run(run)}
        >
          <span data-dot={hasDot}>
            <Picture src={picture} width={26} />
          </span>
          {label}
        </button>
      ))}
      {action && <ActionButton key={game.step} action={action} />}
    </footer>
  );
});

/** The button for the user's next action. Busy only in its own step, as the next one may begin before the response. */
const ActionButton = observer(function ActionButton({ action: { text, look, run } }: { action: Action }) {
  const tap = useAsyncAction();
  return (
    <button type="button" className={css.action} data-look={look} aria-busy={tap.busy} onClick={() => tap.run(() => run?.())}>
      {text}
    </button>
  );
});

function toolsFor({ room, own, isRunning, ownTurn }: JubenGame, showSteps?: () => void): Tool[] {
  const { rid } = room;
  const invite: Tool = {
    label: R.string("juben_invite"),
    picture: R.imagePath("ic_yaoqing.svg"),
    run: () => void getManager("room").openInviteScreen({ rid }),
  };
  const gift: Tool = {
    label: R.string("juben_gift"),
    picture: R.imagePath("ic_gift.svg"),
    run: () => void getManager("gift").showRoomGiftPanel({ rid, uid: 0 }),
  };
  if (!own) return [invite, gift];
  if (!isRunning) return [invite, microphone(room)];
  const { jid } = ownTurn;
  return [
    { label: R.string("juben_steps"), picture: R.imagePath("ic_jieduan.svg"), run: () => showSteps?.() },
    {
      label: R.string("juben_clues"),
      picture: R.imagePath("ic_xiansuo.svg"),
      hasDot: true,
      run: () => void stack.push("/juben/clues", ownTurn),
    },
    {
      label: R.string("juben_notes"),
      picture: R.imagePath("ic_biji.svg"),
      run: () => void stack.push("/juben/notes", { rid, jid }),
    },
    microphone(room),
    gift,
  ];
}

const microphones = {
  heard: ["juben_mic_on", "ic_kaimai.svg"],
  unheard: ["juben_mic_unheard", "ic_unheard.svg"],
  muted: ["juben_mic_off", "ic_guanmai.svg"],
} as const;

/** The switch of the user's microphone. A silenced seat stays muted. */
function microphone({ voice, position }: JubenGame["room"]): Tool {
  const [label, picture] = microphones[voice.state];
  return {
    label: R.string(label),
    picture: R.imagePath(picture),
    isOn: voice.isOpen,
    run: () => (position?.forbidden ? Toast.show(R.string("juben_cant_open_mic")) : voice.toggle()),
  };
}
