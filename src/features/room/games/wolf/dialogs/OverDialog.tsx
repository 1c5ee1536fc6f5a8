import { observer } from "mobx-react-lite";
import { Picture } from "../../../../../kit/pictures/Picture";
import type { Entry } from "../../../../../toolkit/PageStack";
import { viewport } from "../../../../../toolkit/PhoneFrame";
import type { PlayerSnapshot } from "../people";
import { R } from "../R";
import { DialogButtons } from "./DialogButtons";
import css from "./OverDialog.module.css";
import { PlayerFace, PlayerGrid } from "./PlayerFace";
import { WolfDialogPage } from "./TimedDialogPage";

export interface GameOverArgs {
  goods: PlayerSnapshot[];
  bads: PlayerSnapshot[];
  goodWin: boolean;
}

/** Stays open until the user closes it with its button. */
export function open(entry: Entry<GameOverArgs>) {
  entry.ground = "night";
  entry.dismissible = false;
  entry.mayLeave = () => false;
  return { ...entry.args, close: () => entry.close() };
}

export const View = observer(function OverDialog({ model: { goods, bads, goodWin, close } }: { model: ReturnType<typeof open> }) {
  return (
    <WolfDialogPage
      sky={goodWin ? "wolf/village_day.png" : "wolf/village_lost.png"}
      above={
        <div className={css.end}>
          <h1>{R.string("room_game_over")}</h1>
          <Picture src={R.imagePath(goodWin ? "wolf/good_win.png" : "wolf/wolf_win.png")} width={96} />
        </div>
      }
      foot={<DialogButtons sure={close} />}
    >
      <div className={css.camps}>
        <Camp name="room_good_camp" people={goods} hasWon={goodWin} />
        <Camp name="room_bad_camp" people={bads} hasWon={!goodWin} />
      </div>
    </WolfDialogPage>
  );
});

interface Side {
  name: "room_good_camp" | "room_bad_camp";
  people: PlayerSnapshot[];
  hasWon: boolean;
}

const Camp = observer(({ name, people, hasWon }: Side) => (
  <section className={css.camp} data-won={hasWon}>
    <h2>
      {R.string(name)}
      <span>{R.string(hasWon ? "room_won" : "room_lost")}</span>
    </h2>
    <PlayerGrid>
      {people.map((person) => (
        <PlayerFace
          key={person.uid}
          person={person}
          size={viewport.width < 360 ? 52 : 64}
          showsRole
          isDim={person.isDead}
          stamp={person.isDead ? R.string("room_death") : undefined}
        />
      ))}
    </PlayerGrid>
  </section>
));
