import { observer } from "mobx-react-lite";
import { Session } from "../../../../../base/session/Session";
import { Button } from "../../../../../kit/controls/Button";
import { Picture } from "../../../../../kit/pictures/Picture";
import type { Entry } from "../../../../../toolkit/PageStack";
import type { PlayerSnapshot } from "../people";
import { R } from "../R";
import css from "./KillDialog.module.css";
import { type KillDialogArgs, KillModel } from "./KillModel";
import { PlayerFace, PlayerGrid } from "./PlayerFace";
import { TimedDialogPage } from "./TimedDialogPage";

const microphones = { heard: "wolf/voice.png", unheard: "wolf/voice_unheard.png", muted: "wolf/voice_disable.png" } as const;

export const open = (entry: Entry<KillDialogArgs>) => new KillModel(entry);

export const View = observer(function KillDialog({ model }: { model: KillModel }) {
  const { args, whole, close, switchMicrophone } = model;
  const { users, wolves, room } = args;
  const { muted, state } = room.voice;
  const foot = (
    <>
      <Button size="large" kind="plain" onTap={close}>
        {R.string("close")}
      </Button>
      <Button size="large" onTap={switchMicrophone}>
        <Picture src={R.imagePath(microphones[state])} color="text" alt={R.string(muted ? "room_open_mic" : "room_close_mic")} />
      </Button>
    </>
  );
  return (
    <div className={css.page}>
      <TimedDialogPage title={R.string("room_choose_one_to_kill")} time={args} whole={whole} foot={foot}>
        <PlayerGrid>
          {users.map((user) => (
            <Prey key={user.uid} model={model} user={user} />
          ))}
        </PlayerGrid>
        <section className={css.den}>
          <h2>{R.string("room_wolf_communicate_in_night")}</h2>
          <ul>
            {wolves.map((wolf) => (
              <li key={wolf.uid}>
                <PlayerFace person={wolf} size={48} isChosen={wolf.uid === Session.uid} />
              </li>
            ))}
          </ul>
        </section>
      </TimedDialogPage>
    </div>
  );
});

/** A player whom the wolves may choose. His marks come from the service, never from the tap alone. */
const Prey = observer(function Prey({ model, user }: { model: KillModel; user: PlayerSnapshot }) {
  const { uid, position, name } = user;
  const hunters = model.huntersOf(uid).map((wolf) => wolf + 1);
  const told = [
    R.string("room_num_of_player", position + 1),
    name,
    hunters.length > 0 && R.string("room_hunted_by", hunters.join("、")),
  ];
  return (
    <button type="button" aria-label={told.filter(Boolean).join(" ")} onClick={() => model.tap(uid)}>
      <PlayerFace person={user} isDim={hunters.length > 0}>
        {hunters.length > 0 && (
          <>
            <span className={css.claws}>
              <Picture src={R.imagePath("wolf/kill.png")} width={72} />
            </span>
            <span className={css.wolves}>
              {hunters.slice(0, 3).map((wolf) => (
                <i key={wolf}>{wolf}</i>
              ))}
            </span>
          </>
        )}
      </PlayerFace>
    </button>
  );
});
