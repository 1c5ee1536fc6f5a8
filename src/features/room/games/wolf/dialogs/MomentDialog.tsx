import { observer } from "mobx-react-lite";
import { Picture } from "../../../../../kit/pictures/Picture";
import type { Entry } from "../../../../../toolkit/PageStack";
import { R } from "../R";
import css from "./MomentDialog.module.css";
import { type CountdownArgs, startDialogCountdown } from "./startDialogCountdown";

const moments = {
  night: { picture: "wolf/night.png", sky: "wolf/village_night.png", text: "room_night_falls" },
  day: { picture: "wolf/day.png", sky: "wolf/village_day.png", text: "room_day_breaks" },
  vote: { picture: "wolf/vote.png", sky: "wolf/village_day.png", text: "room_vote_begins" },
  good: { picture: "wolf/good_win.png", sky: "wolf/village_day.png", text: "room_good_win" },
  wolves: { picture: "wolf/wolf_win.png", sky: "wolf/village_lost.png", text: "room_wolf_win" },
} as const;
export type MomentDialogKind = keyof typeof moments;

export function open(entry: Entry<{ moment: MomentDialogKind } & CountdownArgs>) {
  const close = () => entry.close();
  startDialogCountdown(entry, close, true);
  entry.ground = "none";
  entry.dismissible = true;
  return { ...moments[entry.args.moment], close };
}

/** A picture that all players see for a moment. A tap anywhere closes it. */
export const View = observer(function MomentDialog({ model: { picture, sky, text, close } }: { model: ReturnType<typeof open> }) {
  return (
    <button type="button" className={css.card} style={{ backgroundImage: `url("${R.imagePath(sky)}")` }} onClick={close}>
      <Picture src={R.imagePath(picture)} width={80} />
      {R.string(text)}
    </button>
  );
});
