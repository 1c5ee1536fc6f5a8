/*
 * Draws the page of a room from the RoomModel that `open` creates for the stack entry. While the
 * room loads there is a loading sign; an error leads to `Closed`, and otherwise `Inside` shows the
 * seats, the chat and the field to write in. The parts are observers of their own, so a new chat
 * line redraws the list of lines and not the seats.
 */
import { observer } from "mobx-react-lite";
import { storageUrl } from "../../base/imageUrl";
import { Avatar } from "../../kit/Avatar";
import { BaseAppBar } from "../../kit/BaseAppBar";
import { Button } from "../../kit/Button";
import { ErrorData } from "../../kit/ErrorData";
import { Loading } from "../../kit/Loading";
import type { Entry } from "../../toolkit/PageStack";
import { R } from "./R";
import { RoomModel } from "./RoomModel";
import css from "./RoomScreen.module.css";
import type { RoomPosition } from "./session/records";

export const open = (entry: Entry<{ rid: number }>) => new RoomModel(entry);

export const View = observer(function RoomScreen({ model }: { model: RoomModel }) {
  const { room } = model;
  // Until the config has arrived, or if it names no background, this is
  // room_background_normal.jpg.
  const ground = `url("${storageUrl(`static/background/room_background_${room.config?.background ?? "normal"}.jpg`)}")`;
  return (
    <main className={css.page} style={{ backgroundImage: ground }}>
      <BaseAppBar ground="clear" title={room.config?.name} />
      {room.loading ? <Loading /> : room.error ? <Closed model={model} /> : <Inside model={model} />}
    </main>
  );
});

const Closed = observer(function Closed({ model: { room } }: { model: RoomModel }) {
  // Errors other than a password that is asked for offer a tap that loads the config again.
  if (!room.needPassword) return <ErrorData message={room.error ?? ""} onTap={room.loadConfig} />;
  // The error serves as the placeholder. React empties the uncontrolled field after the action, so
  // the message can be read again after each try. `void` keeps the promise from React, which would
  // otherwise treat the form as pending until it settles.
  return (
    <form className={css.write} action={(form) => void room.setPassword(`${form.get("password")}`)}>
      <input name="password" placeholder={room.error} aria-label={R.string("room_need_password")} />
    </form>
  );
});

const Inside = observer(function Inside({ model }: { model: RoomModel }) {
  const { room } = model;
  return (
    <>
      <p className={css.people}>{R.string("room_people", room.online)}</p>
      <ol className={css.seats}>
        {room.positions.map((seat) => (
          <Seat key={seat.position} seat={seat} model={model} />
        ))}
      </ol>
      <Lines model={model} />
      <Writing model={model} />
    </>
  );
});

/**
 * An empty seat shows its number in place of a name. The voice session knows speakers by uid, not
 * by seat, so the mark moves along with a person who changes seats.
 */
const Seat = observer(function Seat({ seat, model }: { seat: RoomPosition; model: RoomModel }) {
  return (
    <li data-speaks={model.room.voice.speakers.has(seat.uid)}>
      <button type="button" aria-label={R.string("room_seat", seat.position)} onClick={() => model.tapSeat(seat)}>
        {seat.uid ? <Avatar icon={seat.icon} size={56} /> : <i />}
        <span>{seat.name || seat.position}</span>
      </button>
    </li>
  );
});

/**
 * Puts the newest line first. `toReversed` makes a copy; reversing in place would change the
 * model's own list during a render. A line without a user's uid stands without a name in front.
 */
const Lines = observer(function Lines({ model }: { model: RoomModel }) {
  return (
    <ol className={css.lines} role="log">
      {model.lines.toReversed().map((line) => (
        <li key={line.messageId}>
          {line.user?.uid ? `${line.user.name}：` : ""}
          {line.message}
        </li>
      ))}
    </ol>
  );
});

/**
 * Submitting the form and tapping the button run the same Attempt, whose `busy` the button shows.
 * The input is controlled by the model, so it empties when the model clears its text after
 * sending.
 */
const Writing = observer(function Writing({ model: { text, write, send } }: { model: RoomModel }) {
  return (
    <form className={css.write} action={() => void send.run()}>
      <input value={text} onChange={(event) => write(event.target.value)} placeholder={R.string("room_say")} />
      <Button size="small" busy={send.busy} onTap={send.run}>
        {R.string("room_send")}
      </Button>
    </form>
  );
});
